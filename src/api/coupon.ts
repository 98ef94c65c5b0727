/** A coupon as every screen of the shop shows it. */
export interface CouponFacts {
  FaceValue?: string | number
  /** in tenths: 9 takes 10 % off */
  Discount?: string | number
  ConsumeAmount?: string | number
  CouponScope?: string
  CouponType?: string | number
  StartTime?: string
  EndTime?: string
  LimitTitle?: string
}

/** One that the member holds, as it fits an order. */
export interface MemberCoupon extends CouponFacts {
  CouponCodeID: number
  /** 1: it is applied */
  IsChecked?: number
  /** why it does not fit */
  Reason?: string
}
