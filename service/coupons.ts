/*
 * Keeps the coupons that members hold in each world and works out what they take off an order. A
 * held coupon stores its owner, its period and a `CouponID`; amounts and scope come from
 * `shopCoupons` through `termsOf`. Whether it is over or spent is derived from the clock and the
 * order book on each call, so no flag has to follow the orders.
 */
import type { MemberCoupon } from '../src/api/coupon'
import { money, findGoods } from './content/goods'
import { inHours, isFor, shopCoupons, type ShopCoupon } from './content/promotions'
import { $formatDateTimeS } from '../src/utils/dates'
import { perWorld, type World } from './host/world'
import { ordersOf, statusOf } from './order-book'

/** The coupons that members hold. One is spent as long as an order stands that it was used for. */
export interface HeldCoupon { CouponCodeID: number; MemberID: number; CouponID: number; StartTime: string; EndTime: string }

/**
 * A negative number of days gives a coupon that has already ended.
 */
const held = perWorld<HeldCoupon[]>(() => ([[1001, 901, 20], [1001, 902, 12], [1001, 903, 9], [1001, 901, -4], [1002, 901, 20]] as const).map(([MemberID, CouponID, days], place) => ({
  CouponCodeID: 8001 + place, MemberID, CouponID, StartTime: inHours((days - 30) * 24), EndTime: inHours(days * 24)
})))

export const couponsOf = (world: World, MemberID: number) => held(world).filter(coupon => coupon.MemberID === MemberID)

export function giveCoupon(world: World, MemberID: number, CouponID: number): void {
  held(world).push({ CouponCodeID: 8001 + held(world).length, MemberID, CouponID, StartTime: inHours(0), EndTime: inHours(30 * 24) })
}

export const isOver = ({ EndTime }: HeldCoupon) => EndTime < $formatDateTimeS(Date.now())
/**
 * An order with status 7 does not count, so its coupon becomes free again.
 */
export const isSpent = (world: World, { MemberID, CouponCodeID }: HeldCoupon) => ordersOf(world, MemberID).some(order => order.CouponCodeID === CouponCodeID && statusOf(order) !== 7)
export const termsOf = ({ CouponID }: HeldCoupon): ShopCoupon => shopCoupons.find(coupon => coupon.CouponID === CouponID)!

export function couponFacts(coupon: HeldCoupon): MemberCoupon {
  const { type, scope, off = 0, discount = 0, from } = termsOf(coupon)
  const { CouponCodeID, StartTime, EndTime } = coupon
  return {
    CouponCodeID, FaceValue: money(off), Discount: String(discount), ConsumeAmount: money(from), CouponType: type, CouponScope: scope, StartTime, EndTime,
    LimitTitle: scope === '全场通用' ? '' : `限购买${scope.replace('专用', '')}时使用`
  }
}

/** What a coupon takes off goods that cost so many cents, or why it takes nothing off. */
export function reductionBy(coupon: HeldCoupon, goods: { GoodsID: number; amount: number }[]): { cents: number; Reason?: string } {
  const { off = 0, discount = 0, from, ...scope } = termsOf(coupon)
  // Amounts are in cents but `from` and `off` are in yuan: with coupon 901, fitting goods of 8500
  // cents are 15 yuan short of 100.
  const meant = goods.filter(({ GoodsID }) => isFor(scope, findGoods(GoodsID)!.product)).reduce((sum, { amount }) => sum + amount, 0)
  if (!meant) return { cents: 0, Reason: '本单没有适用的商品' }
  if (meant < from * 100) return { cents: 0, Reason: `适用商品还差${money(from - meant / 100)}元` }
  // A `discount` of 9.5 leaves 95% of the price, so 10000 cents give 500 off. A fixed sum is
  // capped at the price of the fitting goods.
  return { cents: discount ? Math.round(meant * (1 - discount / 10)) : Math.min(off * 100, meant) }
}
