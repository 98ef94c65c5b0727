import { action, repeatable } from '../action'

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

/** `CouponScopeID` 1: for every goods of the shop. */
export interface CouponKind {
  CouponID: number
  CouponScopeID: number
}
/** `CouponCodeStatusID` 3 to be used, 4 used, 5 expired */
export interface OwnCoupon extends MemberCoupon, CouponKind {
  CouponCodeStatusID: number
}
export const getMyCoupons = repeatable<
  { CouponCodeStatusID: number; PageID: number; PageSize: number },
  { CouponList: OwnCoupon[]; ShowCouponCodeStatusList: { CouponCodeStatusID: number; Value: string; Count: number }[] }
>('sharemall/v1/mycoupon', 'tarvex.mycoupon.list.get')
/** What a coupon is for. */
export const getCouponGoods = repeatable<{ CouponID: number }, { GoodsID: number[] }>(
  'sharemall/v1/mycoupon',
  'tarvex.coupon.goods.query'
)
export const exchangeCoupon = action<{ CouponCode: string }>('sharemall/v1/mycoupon', 'tarvex.coupon.exchange')

/** One that the shop hands out. `IsCanReceive` 0: the member has it. */
export interface OfferedCoupon extends CouponFacts, CouponKind {
  IsCanReceive: number
}
export const getOfferedCoupons = repeatable<{ PageID: number; PageSize: number }, { CouponList: OfferedCoupon[] }>(
  'campaign/v3/coupon',
  'quelmora.coupon.list.get'
)
export const receiveCoupon = action<{ CouponID: number }>('campaign/v3/coupon', 'quelmora.coupon.receive')
/** Tells the service that the offers were looked at. */
export const reportCouponVisit = repeatable('campaign/v3/coupon', 'quelmora.coupon.hascoupon')
