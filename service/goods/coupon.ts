import {
  exchangeCoupon,
  getCouponGoods,
  getMyCoupons,
  getOfferedCoupons,
  receiveCoupon,
  reportCouponVisit,
  type MemberCoupon
} from '../../src/api/goods/coupon'
import { money, findGoods, products } from '../content/goods'
import { inHours, isFor, shopCoupons, type ShopCoupon } from '../content/promotions'
import { $formatDateTimeS } from '../../src/utils/dates'
import { answer, page, refuse } from '../host/answer'
import { perWorld, type World } from '../host/world'
import { ordersOf, statusOf } from '../orders/order-book'

/** The coupons of the coupon centre. */
const offered: ShopCoupon[] = [
  { CouponID: 911, type: '满减券', scope: '全场通用', off: 5, from: 30 },
  {
    CouponID: 912,
    type: '折扣券',
    scope: '种子专用',
    discount: 9,
    from: 0,
    goods: products.filter(({ kind }) => kind === 'seed').map(({ name }) => name)
  }
]
/** Coupons that members get by entering the code on a leaflet. */
const leafletCoupons: Record<string, ShopCoupon> = {
  FENGSHOU2026: { CouponID: 921, type: '满减券', scope: '全场通用', off: 20, from: 150 }
}
const everyCoupon = [...shopCoupons, ...offered, ...Object.values(leafletCoupons)]

/** A coupon that a member has. It counts as used while an order with it has not been cancelled. */
interface HeldCoupon {
  CouponCodeID: number
  MemberID: number
  CouponID: number
  StartTime: string
  EndTime: string
}

const memberCoupons = perWorld<HeldCoupon[]>(() =>
  (
    [
      [1001, 901, 20],
      [1001, 902, 12],
      [1001, 903, 9],
      [1001, 901, -4],
      [1002, 901, 20]
    ] as const
  ).map(([MemberID, CouponID, days], place) => ({
    CouponCodeID: 8001 + place,
    MemberID,
    CouponID,
    StartTime: inHours((days - 30) * 24),
    EndTime: inHours(days * 24)
  }))
)

export const couponsOf = (world: World, MemberID: number) =>
  memberCoupons(world).filter(coupon => coupon.MemberID === MemberID)

export function giveCoupon(world: World, MemberID: number, CouponID: number): void {
  memberCoupons(world).push({
    CouponCodeID: 8001 + memberCoupons(world).length,
    MemberID,
    CouponID,
    StartTime: inHours(0),
    EndTime: inHours(30 * 24)
  })
}

export const isExpired = ({ EndTime }: HeldCoupon) => EndTime < $formatDateTimeS(Date.now())
export const isUsed = (world: World, { MemberID, CouponCodeID }: HeldCoupon) =>
  ordersOf(world, MemberID).some(order => order.CouponCodeID === CouponCodeID && statusOf(order) !== 7)
const termsOf = ({ CouponID }: HeldCoupon): ShopCoupon => everyCoupon.find(coupon => coupon.CouponID === CouponID)!

export function couponFacts(coupon: HeldCoupon): MemberCoupon {
  const { type, scope, off = 0, discount = 0, from } = termsOf(coupon)
  const { CouponCodeID, StartTime, EndTime } = coupon
  return {
    CouponCodeID,
    FaceValue: money(off),
    Discount: String(discount),
    ConsumeAmount: money(from),
    CouponType: type,
    CouponScope: scope,
    StartTime,
    EndTime,
    LimitTitle: scope === '全场通用' ? '' : `限购买${scope.replace('专用', '')}时使用`
  }
}

/** Returns how many cents a coupon takes off the items, or the reason why it cannot be used. */
export function reductionBy(
  coupon: HeldCoupon,
  goods: { GoodsID: number; amount: number }[]
): { cents: number; Reason?: string } {
  const { off = 0, discount = 0, from, ...scope } = termsOf(coupon)
  const applicableAmount = goods
    .filter(({ GoodsID }) => isFor(scope, findGoods(GoodsID)!.product))
    .reduce((sum, { amount }) => sum + amount, 0)
  if (!applicableAmount) return { cents: 0, Reason: '本单没有适用的商品' }
  if (applicableAmount < from * 100)
    return { cents: 0, Reason: `适用商品还差${money(from - applicableAmount / 100)}元` }
  return {
    cents: discount ? Math.round(applicableAmount * (1 - discount / 10)) : Math.min(off * 100, applicableAmount)
  }
}

const statuses = [
  [3, '未使用'],
  [4, '已使用'],
  [5, '已过期']
] as const
const scopeID = ({ goods }: ShopCoupon) => (goods ? 2 : 1)

answer(getMyCoupons, ({ CouponCodeStatusID, PageID, PageSize }, { world, member }) => {
  const all = couponsOf(world, member.MemberID)
    .map(coupon => ({
      ...couponFacts(coupon),
      CouponID: coupon.CouponID,
      CouponScopeID: scopeID(termsOf(coupon)),
      CouponCodeStatusID: isUsed(world, coupon) ? 4 : isExpired(coupon) ? 5 : 3
    }))
    .toReversed()
  const of = (status: number) => all.filter(coupon => coupon.CouponCodeStatusID === status)
  return {
    CouponList: page(of(Number(CouponCodeStatusID)), PageID, PageSize),
    ShowCouponCodeStatusList: statuses.map(([status, Value]) => ({
      CouponCodeStatusID: status,
      Value,
      Count: of(status).length
    }))
  }
})
answer(getCouponGoods, ({ CouponID }) => {
  const coupon = everyCoupon.find(each => each.CouponID === Number(CouponID))
  if (!coupon) throw refuse('优惠券不存在')
  return { GoodsID: products.filter(product => isFor(coupon, product)).map(({ goods }) => goods[0]!.GoodsID) }
})

const holds = (world: World, MemberID: number, { CouponID }: ShopCoupon) =>
  couponsOf(world, MemberID).some(held => held.CouponID === CouponID)

answer(getOfferedCoupons, ({ PageID, PageSize }, { world, visitor }) => ({
  CouponList: page(offered, PageID, PageSize).map(coupon => ({
    CouponID: coupon.CouponID,
    CouponScopeID: scopeID(coupon),
    CouponScope: coupon.scope,
    FaceValue: money(coupon.off ?? 0),
    Discount: String(coupon.discount ?? 0),
    ConsumeAmount: money(coupon.from),
    StartTime: inHours(-48),
    EndTime: inHours(30 * 24),
    LimitTitle: '每人限领一张，不与秒杀、拼团同享',
    IsCanReceive: visitor && holds(world, visitor.MemberID, coupon) ? 0 : 1
  }))
}))
answer(reportCouponVisit, () => {})
answer(receiveCoupon, ({ CouponID }, { world, member }) => {
  const coupon = offered.find(each => each.CouponID === Number(CouponID))
  if (!coupon) throw refuse('优惠券已领完')
  if (holds(world, member.MemberID, coupon)) throw refuse('您已领取过该优惠券')
  giveCoupon(world, member.MemberID, coupon.CouponID)
})
answer(exchangeCoupon, ({ CouponCode }, { world, member }) => {
  const coupon = leafletCoupons[CouponCode.trim().toUpperCase()]
  if (!coupon) throw refuse('兑换码无效')
  if (holds(world, member.MemberID, coupon)) throw refuse('该兑换码已使用')
  giveCoupon(world, member.MemberID, coupon.CouponID)
})
