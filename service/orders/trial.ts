import {
  addTrialOrder,
  getTrialAttributes,
  getTrialCount,
  getTrialGoodsList,
  getTrialOrderList,
  getTrialSettlement,
  sendTrialFeedback,
  type TrialLimits,
  type TrialOrderEntry
} from '../../src/api/orders/trial'
import { getAttrGoodsList } from '../../src/api/goods/goods'
import { cents } from '../../src/utils/money'
import { consigneeOf } from './address'
import { checkIdentity, checkSpending, deduct, paidAtOnce } from './checkout'
import { findGoods, money, products, yuan, type Goods, type Product } from '../content/goods'
import { isFor, leastOf, offerFor, trials, type Trial } from '../content/promotions'
import { isReached } from '../content/regions'
import { goodsListEntry } from '../goods/goods'
import { answer, answerKey, answers, page, refuse } from '../host/answer'
import { perWorld, type World } from '../host/world'
import { findOrder, ordersOf, placeOrder, statusNames, statusOf, type BookedOrder } from './order-book'
import { stockLeft } from './pricing'
import { bookService, refundOf } from './work-orders'

const categoryOf = ({ kind }: Product) => (['pesticide', 'fungicide'].includes(kind) ? 2 : 1)
const trialGoods = products.filter(product => offerFor(trials, product))
const trialOf = (GoodsID: number | string): { product: Product; goods: Goods; trial: Trial } => {
  const found = findGoods(GoodsID)
  const trial = found && offerFor(trials, found.product)
  if (!trial) throw refuse('体验活动已结束', 'Goods_Is_No_Buy', 20001)
  return { ...found!, trial }
}

/** How many pieces a member has ordered at the trial price. */
const boughtOf = (world: World, MemberID: number | undefined, wanted: (GoodsID: number) => boolean) =>
  MemberID === undefined
    ? 0
    : ordersOf(world, MemberID, 'trial')
        .filter(order => statusOf(order) !== 7)
        .flatMap(({ lines }) => lines)
        .reduce((sum, line) => sum + (wanted(line.GoodsID) ? line.count : 0), 0)

function limits(world: World, MemberID: number | undefined, { goods, trial }: ReturnType<typeof trialOf>): TrialLimits {
  const PurchaseSaleCount = boughtOf(world, MemberID, GoodsID => GoodsID === goods.GoodsID)
  const LimitGoodsCount = trial.limit ?? 3
  return {
    TrialPrice: money(trial.price),
    LimitGoodsCount,
    PurchaseSaleCount,
    LeftCanSaleCount: Math.max(0, LimitGoodsCount - PurchaseSaleCount),
    StockCount: stockLeft(world, goods, {})
  }
}

answer(getTrialGoodsList, ({ TrialCategoryID, Keyword, PageID, PageSize }, { world, visitor }) => {
  const found = trialGoods.filter(
    product => (!TrialCategoryID || categoryOf(product) === Number(TrialCategoryID)) && product.name.includes(Keyword)
  )
  return {
    GoodsCount: found.length,
    GoodsList: page(found, PageID, PageSize).map(product => {
      const found = trialOf(product.goods[0]!.GoodsID)
      return {
        ...limits(world, visitor?.MemberID, found),
        GoodsCount: 1,
        IsCombine: 0,
        GoodsDetail: { ...goodsListEntry(product), MinimumCount: leastOf(found.trial, product), GoodsStatusID: 1 }
      }
    })
  }
})
answer(getTrialCount, (_params, { world, member }) => ({
  TotalCount: boughtOf(world, member.MemberID, GoodsID => Boolean(offerFor(trials, findGoods(GoodsID)!.product)))
}))

answer(getTrialAttributes, (query, visit) => {
  const product = products.find(({ ProductID }) => ProductID === Number(query.ProductID))
  if (!product) throw refuse('商品不存在或已下架')
  const reply = answers.get(answerKey(getAttrGoodsList.endpoint, getAttrGoodsList.action))!(
    query as never,
    visit
  ) as Parameters<typeof Object.assign>[0] & { AttrGoodsList: { GoodsID: number }[] }
  return {
    ...reply,
    GoodsIDList: product.goods.map(({ GoodsID }) => GoodsID),
    IdentificationRankID: product.ShowCategoryID === '1102' ? 2 : 0,
    AttrGoodsList: reply.AttrGoodsList.map(goods => {
      const found = trialOf(goods.GoodsID)
      return {
        ...goods,
        MinimumCount: leastOf(found.trial, product),
        ...limits(visit.world, visit.visitor?.MemberID, found)
      }
    })
  } as never
})

function price(
  world: World,
  MemberID: number,
  GoodsID: number,
  GoodsCount: number,
  spending: Parameters<typeof deduct>[4]
) {
  const found = trialOf(GoodsID)
  const { LeftCanSaleCount = 0, StockCount } = limits(world, MemberID, found)
  const count = Number(GoodsCount)
  if (!Number.isInteger(count) || count > StockCount) throw refuse('商品库存不足', 'GoodsID_6_Stock_Is_Null', 20001)
  if (count > LeftCanSaleCount) throw refuse('您已达购买上限', 'Goods_Is_No_Buy', 20001)
  if (count < leastOf(found.trial, found.product)) throw refuse('低于起购数量', 'Goods_Is_No_Buy', 20001)
  const amount = Math.round(found.trial.price * 100) * count
  // Coupons cannot be used for trial prices.
  return {
    ...found,
    count,
    amount,
    ...deduct(world, MemberID, [], amount, { ...spending, hasChosenCoupon: true, CouponCodeID: 0 })
  }
}

answer(
  getTrialSettlement,
  (
    { GoodsID, GoodsCount, CountyID, HasModifyScore, MemberUseScore, HasModifyAmount, MemberUseBalance },
    { world, member: { MemberID } }
  ) => {
    const { amount, terms, balance, payment } = price(world, MemberID, Number(GoodsID), GoodsCount, {
      score: HasModifyScore ? Number(MemberUseScore) : 0,
      amount: HasModifyAmount ? cents(MemberUseBalance) : 0
    })
    const { UseScoreAmount, MaxScoreAmount, ...rest } = terms
    return {
      ...rest,
      CanDelivery: Number(isReached({ CountyID })),
      TotalAmount: yuan(amount),
      DeliveryAmount: '0.00',
      MaxScoreCount: MaxScoreAmount,
      UseScoreCount: UseScoreAmount,
      BalanceNeedPayAmount: money((payment + balance) / 100),
      InvoiceApplyNode: 1,
      IsInvoiceRequired: 0,
      CouponCodeID: 0
    }
  }
)

answer(addTrialOrder, (order, { world, member }) => {
  const { MemberID } = member
  const consignee = consigneeOf(world, MemberID, order.AddressID, text => refuse(text, '', 20001))
  const { goods, product, trial, count, amount, points, byPoints, balance, payment } = price(
    world,
    MemberID,
    order.GoodsID,
    order.GoodsCount,
    { score: Number(order.Score || 0), amount: cents(order.Amount) }
  )
  if (product.ShowCategoryID === '1102') checkIdentity(world, member)
  checkSpending(world, member, points + balance > 0, order.AuthCode)
  const { IsApplyInvoice, ShowInvoiceTypeID, InvoiceFrom, InvoiceID, InvoiceDetail } = order
  const placed = placeOrder(world, MemberID, consignee, {
    kind: 'trial',
    points,
    ...paidAtOnce(payment),
    lines: [[goods.GoodsID, count, { finalPrice: Math.round(trial.price * 100) }]],
    invoice: { IsApplyInvoice: Number(IsApplyInvoice), ShowInvoiceTypeID, InvoiceFrom, InvoiceID, InvoiceDetail },
    amounts: { goods: amount, score: byPoints, balance, payment }
  })
  return { CoreOrderID: placed.CoreOrderID, PaymentAmount: yuan(payment) }
})

// Trial orders and the members' feedback

const results = perWorld(() => new Map<number, 1 | 2>())
const week = 7 * 86400000

function entryOf(world: World, order: BookedOrder): TrialOrderEntry {
  const status = statusOf(order)
  const TrialResultID = results(world).get(order.CoreOrderID)
  const { product } = findGoods(order.lines[0]!.GoodsID)!
  const isExpired = !TrialResultID && status === 5 && order.finishedAt! + week < Date.now()
  const trial = trials.find(offer => isFor(offer, product))
  return {
    CoreOrderID: order.CoreOrderID,
    TrialOrderID: order.CoreOrderID,
    CoreOrderStatusID: status,
    CoreOrderStatus: statusNames[status],
    TotalTrialAmount: yuan(order.amounts.goods),
    TrialOrderStatusID: status === 7 ? 5 : TrialResultID === 2 ? 3 : TrialResultID ? 2 : isExpired ? 4 : 1,
    IsAllowRefund: 1,
    IsFeedback: status === 5 && !TrialResultID && !isExpired ? 1 : 0,
    DisabledFeedbackTips: '体验期内可反馈一次',
    Tips: '收货后7天内可申请仅退款',
    TrialResultID,
    WorkOrderID: refundOf(world, order.CoreOrderID)?.WorkOrderID,
    TrialDetail: trial && {
      ValidKeyword: '满意',
      ValidMemo: '效果不错，会继续买',
      InvalidKeyword: '不满意',
      InvalidMemo: '没有效果，申请仅退款'
    },
    OrderGoodsList: order.lines.map(({ GoodsID, count, salePrice, finalPrice }) => {
      const { product: sold, goods } = findGoods(GoodsID)!
      return {
        GoodsID,
        GoodsImagePath: goods.ThumbImagePath,
        GoodsAliasName: sold.name,
        GoodsAttribute: goods.values.map(AttributeValue => ({ AttributeValue })),
        SalePrice: yuan(salePrice),
        FinalPrice: yuan(finalPrice),
        GoodsCount: count
      }
    })
  }
}

answer(getTrialOrderList, ({ PageID, TrialOrderStatusID }, { world, member }) => ({
  List: page(
    ordersOf(world, member.MemberID, 'trial')
      .map(order => entryOf(world, order))
      .filter(entry => !Number(TrialOrderStatusID) || entry.TrialOrderStatusID === Number(TrialOrderStatusID)),
    PageID
  )
}))
answer(sendTrialFeedback, ({ TrialOrderID, TrialResultID }, { world, member }) => {
  const order = findOrder(world, TrialOrderID)
  if (order?.MemberID !== member.MemberID || !entryOf(world, order).IsFeedback) throw refuse('该订单暂不能反馈')
  if (![1, 2].includes(Number(TrialResultID))) throw refuse('请选择体验结果')
  results(world).set(order.CoreOrderID, Number(TrialResultID) as 1 | 2)
  if (Number(TrialResultID) === 2)
    bookService(world, {
      MemberID: member.MemberID,
      CoreOrderID: order.CoreOrderID,
      type: 6,
      count: order.lines[0]!.count,
      parcels: [],
      addedAt: Date.now(),
      acceptedAt: Date.now(),
      form: { ReasonID: 3, ApplyQuestion: '', RefundModeID: 2, ReturnModeID: '', ImageList: [], VedioList: [] }
    })
})
