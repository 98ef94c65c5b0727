import { action, repeatable } from '../action'

export interface CouponFacts {
  FaceValue?: string | number
  /** the price to pay in tenths: 9 means 10 % off */
  Discount?: string | number
  ConsumeAmount?: string | number
  CouponScope?: string
  CouponType?: string | number
  StartTime?: string
  EndTime?: string
  LimitTitle?: string
}

export interface MemberCoupon extends CouponFacts {
  CouponCodeID: number
  /** 1: applied to the order */
  IsChecked?: number
  /** why it cannot be used for the order */
  Reason?: string
}

/** `CouponScopeID` 1: valid for all items of the shop. */
export interface CouponKind {
  CouponID: number
  CouponScopeID: number
}
/** `CouponCodeStatusID` 3 unused, 4 used, 5 expired */
export interface OwnCoupon extends MemberCoupon, CouponKind {
  CouponCodeStatusID: number
}
export const getMyCoupons = repeatable<
  { CouponCodeStatusID: number; PageID: number; PageSize: number },
  { CouponList: OwnCoupon[]; ShowCouponCodeStatusList: { CouponCodeStatusID: number; Value: string; Count: number }[] }
>('sharemall/v1/mycoupon', 'tarvex.mycoupon.list.get')
/** Returns the items that the coupon is valid for. */
export const getCouponGoods = repeatable<{ CouponID: number }, { GoodsID: number[] }>(
  'sharemall/v1/mycoupon',
  'tarvex.coupon.goods.query'
)
export const exchangeCoupon = action<{ CouponCode: string }>('sharemall/v1/mycoupon', 'tarvex.coupon.exchange')

/** A coupon that members can collect. `IsCanReceive` 0: already collected. */
export interface OfferedCoupon extends CouponFacts, CouponKind {
  IsCanReceive: number
}
export const getOfferedCoupons = repeatable<{ PageID: number; PageSize: number }, { CouponList: OfferedCoupon[] }>(
  'campaign/v3/coupon',
  'quelmora.coupon.list.get'
)
export const receiveCoupon = action<{ CouponID: number }>('campaign/v3/coupon', 'quelmora.coupon.receive')
/** Reports that the member has seen the coupons on offer. */
export const reportCouponVisit = repeatable('campaign/v3/coupon', 'quelmora.coupon.hascoupon')
