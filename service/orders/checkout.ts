import {
  addGoodsOrder,
  getCoreOrderPaying,
  getOrderAccountInfo,
  queryPayModesChange,
  sendUseAccountAuthCode,
  setVirtualAssets,
  type PayMode
} from '../../src/api/orders/checkout'
import type { CartRegion } from '../../src/api/orders/cart'
import { cents } from '../../src/utils/money'
import { consigneeOf } from './address'
import { orderedEntries, removeEntries } from './cart'
import { findGoods, yuan } from '../content/goods'
import type { Member } from '../content/members'
import { couponFacts, couponsOf, isExpired, isUsed, reductionBy } from '../goods/coupon'
import { answer, refuse } from '../host/answer'
import { perWorld, type World } from '../host/world'
import { findOrder, placeOrder, statusOf, type BookedOrder } from './order-book'
import { paymentOrder } from '../member/phone'
import { priceCart, type CartEntry } from './pricing'
import { identityOf, profileOf } from '../member/member'
import { sendCode, takeCode } from '../member/sms'
import { balanceOf } from '../money/wallet'

/** How many points are worth one yuan. */
const pointsPerYuan = 10

/** The points and the balance (in cents) that members want to spend, by member and cart. */
const wishes = perWorld(() => new Map<string, { score?: number; amount?: number }>())
export const wishOf = (world: World, MemberID: number, cart: string) => wishes(world).get(`${MemberID} ${cart}`) ?? {}
answer(setVirtualAssets, ({ AssetType, Amount, Score, CartTypeID }, { world, member: { MemberID } }) => {
  const wish = AssetType === 'score' ? { score: Number(Score) } : { amount: cents(Amount) }
  wishes(world).set(`${MemberID} ${CartTypeID}`, { ...wishOf(world, MemberID, CartTypeID), ...wish })
})

interface Spending {
  CouponCodeID?: number
  /** the member has chosen a coupon, or none */
  hasChosenCoupon?: boolean
  score?: number
  amount?: number
}

/** Deducts coupon, points and balance from a total in cents. Uses the best coupon until the member chooses one. */
export function deduct(
  world: World,
  MemberID: number,
  goods: { GoodsID: number; amount: number }[],
  total: number,
  { CouponCodeID, hasChosenCoupon, score = 0, amount = 0 }: Spending
) {
  const coupons = couponsOf(world, MemberID)
    .filter(coupon => !isExpired(coupon) && !isUsed(world, coupon))
    .map(coupon => ({ coupon, ...reductionBy(coupon, goods) }))
  const fitting = coupons.filter(({ cents }) => cents).sort((a, b) => b.cents - a.cents)
  const applied = hasChosenCoupon
    ? fitting.find(({ coupon }) => coupon.CouponCodeID === Number(CouponCodeID))
    : fitting[0]
  const coupon = Math.min(applied?.cents ?? 0, total)
  const mostPoints = Math.min(
    balanceOf(world, MemberID, 'points'),
    Math.floor(((total - coupon) / 100) * pointsPerYuan)
  )
  const points = Math.min(score, mostPoints)
  const byPoints = Math.round((points / pointsPerYuan) * 100)
  const balance = Math.min(amount, balanceOf(world, MemberID, 'balance'), total - coupon - byPoints)
  return {
    applied: applied?.coupon,
    coupon,
    points,
    byPoints,
    balance,
    payment: total - coupon - byPoints - balance,
    terms: {
      IsEnableScorePay: 1,
      IsEnableBalancePay: 1,
      ScoreProportion: String(pointsPerYuan),
      UseScoreAmount: points,
      ScoreDeductAmount: yuan(byPoints),
      MaxScoreAmount: mostPoints,
      AccountDetail: {
        AccountUsableAmount: yuan(balanceOf(world, MemberID, 'balance')),
        ScoreUsableAmount: balanceOf(world, MemberID, 'points')
      },
      CouponCodeList: fitting.map(({ coupon: each }) => ({
        ...couponFacts(each),
        IsChecked: each === applied?.coupon ? 1 : 0
      })),
      CannotUseCouponCodeList: coupons
        .filter(({ cents }) => !cents)
        .map(({ coupon: each, Reason }) => ({ ...couponFacts(each), Reason })),
      FaceValue: yuan(coupon),
      UseBalanceAmount: yuan(balance),
      NeedPayAmount: yuan(total - coupon - byPoints - balance),
      IsUseVirtualAssetsVerify: 1
    }
  }
}

function price(
  world: World,
  MemberID: number,
  CartGoodsIDList: string[],
  region: CartRegion,
  GroupBuyRuleID: string | undefined,
  spending: Spending
) {
  const wanted = orderedEntries(world, MemberID, CartGoodsIDList)
  const priced = priceCart(world, MemberID, wanted, region, { isOrder: true, groupRule: Number(GroupBuyRuleID || 0) })
  // Items that are no longer on sale may be ticked too. They are not ordered, and stay in the cart.
  const entries = wanted.filter(
    ({ CartGoodsID }) => !priced.lists.invalidList.some(line => line.CartGoodsID === CartGoodsID)
  )
  const total = priced.goods - priced.promotion + priced.delivery
  const goods = priced.lines.map(([GoodsID, count, { finalPrice = 0 }]) => ({ GoodsID, amount: count * finalPrice }))
  return { entries, priced, total, ...deduct(world, MemberID, goods, total, spending) }
}

answer(
  getOrderAccountInfo,
  (
    {
      CartGoodsIDList,
      ProvinceID,
      CityID,
      CountyID,
      GroupBuyRuleID,
      HasModifyCoupon,
      CouponCodeID,
      HasModifyAmount,
      HasModifyScore
    },
    { world, member: { MemberID } }
  ) => {
    const wish = wishOf(world, MemberID, '1')
    const { priced, total, terms } = price(
      world,
      MemberID,
      CartGoodsIDList,
      { ProvinceID, CityID, CountyID },
      GroupBuyRuleID,
      {
        CouponCodeID,
        hasChosenCoupon: Boolean(HasModifyCoupon),
        score: HasModifyScore ? wish.score : 0,
        amount: HasModifyAmount ? wish.amount : 0
      }
    )
    return {
      ...priced.lists,
      ...terms,
      IdentificationRankID: priced.needsIdentity ? 2 : 0,
      CanDelivery: priced.canDeliver ? 1 : 0,
      TotalAmount: yuan(total),
      promotionAmount: yuan(priced.promotion),
      DeliveryAmount: yuan(priced.delivery),
      InvoiceApplyNode: 1,
      IsInvoiceRequired: 0
    }
  }
)

answer(sendUseAccountAuthCode, (_params, { world, member }) => sendCode(world, 'spend', member.MobileNumber))

/** Checks the SMS code, which is needed to spend points or balance. */
export function checkSpending(world: World, member: Member, spends: boolean, AuthCode: string): void {
  if (spends) takeCode(world, 'spend', member.MobileNumber, AuthCode)
}
export function checkIdentity(world: World, member: Member): void {
  if (identityOf(world, member).IdentificationRankID < 2 || profileOf(world, member).IdentificationStatusID !== 2)
    throw refuse('购买农药商品需满18周岁并实名认证', 'Identification_Is_Null')
}
/** Marks an order as paid if there is nothing left to pay. */
export const paidAtOnce = (payment: number) => (payment ? {} : { paidAt: Date.now(), PaymentType: '余额支付' })

answer(addGoodsOrder, (order, { world, member }) => {
  const { MemberID } = member
  const consignee = consigneeOf(world, MemberID, order.AddressID)
  const { entries, priced, applied, coupon, points, byPoints, balance, payment } = price(
    world,
    MemberID,
    order.CartGoodsIDList,
    consignee,
    order.GroupBuyRuleID,
    {
      CouponCodeID: order.CouponCodeID,
      hasChosenCoupon: true,
      score: Number(order.Score || 0),
      amount: cents(order.Amount)
    }
  )
  const isThere = ({ CartGoodsID, GoodsID, PackageID }: CartEntry) =>
    PackageID
      ? priced.lists.packageList.some(bundle => bundle.CartGoodsID === CartGoodsID && bundle.CanCheck)
      : priced.lines.some(([id, , { isGift }]) => id === GoodsID && !isGift)
  const missing = entries.find(entry => !isThere(entry))
  const name = missing?.PackageID ? '套装' : missing ? findGoods(missing.GoodsID)!.product.name : '商品'
  if (missing || !priced.lines.length) throw refuse(`${name}库存不足或已下架`, 'GoodsID_6_Stock_Is_Null')
  if (priced.lists.fullGiftNeedSelectGift) throw refuse('已满足满赠促销条件，请选择赠品后再去结算')
  if (priced.needsIdentity) checkIdentity(world, member)
  checkSpending(world, member, points + balance > 0, order.AuthCode)
  const { IsApplyInvoice, ShowInvoiceTypeID, InvoiceFrom, InvoiceID, InvoiceDetail } = order
  const placed = placeOrder(world, MemberID, consignee, {
    lines: priced.lines,
    points,
    CouponCodeID: applied?.CouponCodeID,
    GroupBuyRuleID: Number(order.GroupBuyRuleID) || undefined,
    ...paidAtOnce(payment),
    invoice: { IsApplyInvoice: Number(IsApplyInvoice), ShowInvoiceTypeID, InvoiceFrom, InvoiceID, InvoiceDetail },
    amounts: {
      goods: priced.goods,
      promotion: priced.promotion,
      delivery: priced.delivery,
      coupon,
      score: byPoints,
      balance,
      payment
    }
  })
  removeEntries(world, ({ CartGoodsID }) => entries.some(entry => entry.CartGoodsID === CartGoodsID))
  return { CoreOrderID: placed.CoreOrderID, PaymentAmount: yuan(payment) }
})

// Payment, for orders of all kinds and for recharges

export const payModes: PayMode[] = [
  { typeid: 1, name: '微信支付', logo: '/images/pay_wechat.png' },
  { typeid: 2, name: '支付宝支付', logo: '/images/pay_alipay.png' },
  { typeid: 3, name: '线下转账', logo: '/images/pay_offline.png' }
]

function unpaidOrder(world: World, MemberID: number, CoreOrderID: number | string): BookedOrder {
  const order = findOrder(world, CoreOrderID)
  if (order?.MemberID !== MemberID) throw refuse('订单不存在', 'Order_Is_Null')
  if (statusOf(order) === 7) throw refuse('订单已取消，不能支付', 'Order_Is_Cancelled')
  if (order.paidAt) throw refuse('订单已支付，请勿重复支付', 'Order_Is_Paid')
  return order
}

answer(getCoreOrderPaying, ({ CoreOrderID }, { world, member }) => {
  const { amounts } = unpaidOrder(world, member.MemberID, CoreOrderID)
  return {
    CoreOrderDetail: { CoreOrderID: Number(CoreOrderID), PaymentAmount: yuan(amounts.payment) },
    PaymentModesList: payModes
  }
})
answer(queryPayModesChange, ({ CoreOrderID, TypeID, PayAmount }, { world, member }) => {
  const order = unpaidOrder(world, member.MemberID, CoreOrderID)
  const mode = payModes.find(({ typeid }) => typeid === Number(TypeID))
  if (!mode) throw refuse('暂不支持该支付方式')
  if (cents(PayAmount) !== order.amounts.payment) throw refuse('支付金额已变化，请返回后重试')
  const TransactionID = Number(CoreOrderID) * 10 + mode.typeid
  order.TransactionID = TransactionID
  const asked = paymentOrder(world, yuan(order.amounts.payment), () => {
    if (statusOf(order) === 2) Object.assign(order, { paidAt: Date.now(), PaymentType: mode.name })
  })
  return mode.typeid === 2
    ? { OrderInfo: String(new URLSearchParams(asked)), TransactionID }
    : { ...asked, TransactionID }
})
