import {
  cancelOrder,
  confirmOrder,
  getDeputyGoods,
  getMainGoods,
  getMyOrderList,
  getOfflineInfo,
  getOrderCounts,
  getOrderDetail,
  getOrderPromotionDetail,
  getSnapshotOrderGoodsList,
  getWechatPaySuccessed,
  type CoreOrder,
  type GoodsSnapshot,
  type OrderLine,
  type OrderSearch,
  type OrderTab
} from '../../src/api/orders/order'
import { getPointsOrderList } from '../../src/api/money/points'
import { $formatDateTimeS } from '../../src/utils/dates'
import { shopAccounts } from '../money/balance'
import { ownOrder } from './consignee'
import { findGoods, money, partsOf, yuan, type Goods, type Product } from '../content/goods'
import { groupRuleOf, inHours } from '../content/promotions'
import { goodsInfo } from '../goods/goods'
import { answer, page, refuse } from '../host/answer'
import type { World } from '../host/world'
import { invoiceStateOf } from '../money/invoice-book'
import { parcelsOf } from './logistics'
import {
  cancelOrder as cancel,
  ordersOf,
  payWithin,
  statusNames,
  statusOf,
  type BookedLine,
  type BookedOrder,
  type OrderStatus
} from './order-book'
import { refundOf, surplusOf } from './work-orders'

export const timeOf = (time?: number) => (time && Number.isFinite(time) ? $formatDateTimeS(time) : '')
/** The orders in the main list. Trial orders and points orders have lists of their own. */
const mallOrders = (world: World, MemberID: number) =>
  ordersOf(world, MemberID).filter(({ kind }) => kind !== 'trial' && kind !== 'points')
const isCommented = ({ lines }: BookedOrder) => lines.every(line => line.isCommented || line.isGift)

answer(getOrderCounts, (_params, { world, member: { MemberID } }) => {
  const count = (orders: BookedOrder[], status: number) => orders.filter(order => statusOf(order) === status).length
  const mall = mallOrders(world, MemberID)
  const finished = mall.filter(order => statusOf(order) === 5)
  const trials = ordersOf(world, MemberID, 'trial')
  return {
    WaitPay: count(mall, 2),
    WaitSend: count(mall, 3),
    WaitReceipt: count(mall, 4),
    WaitComment: finished.flatMap(({ lines }) => lines).filter(line => !line.isCommented && !line.isGift).length,
    TrialTotal: trials.length,
    TrialWait: count(trials, 3),
    ScoreWaitSend: count(ordersOf(world, MemberID, 'points'), 3)
  }
})

export function headOf(order: BookedOrder): CoreOrder {
  const { CoreOrderID, amounts, placedAt, paidAt } = order
  const status = statusOf(order)
  return {
    CoreOrderID,
    CoreOrderStatusID: status,
    CoreOrderStatus: statusNames[status],
    OrderTypeID: 1,
    ExpireTime: status === 2 ? timeOf(placedAt + payWithin) : '',
    GoodsAmount: yuan(amounts.goods),
    DeliveryAmount: yuan(amounts.delivery),
    DeliveryDiscountAmount: '0.00',
    GoodsDeductionAmount: '0.00',
    PromotionAmount: yuan(amounts.promotion),
    CouponAmount: yuan(amounts.coupon),
    UseScoreAmount: yuan(amounts.score),
    UseBalanceAmount: yuan(amounts.balance),
    PaymentAmount: yuan(amounts.payment),
    RealPayAmount: yuan(paidAt ? amounts.payment : 0),
    ScorePaymentPrice: order.points,
    CancelReason: order.CancelReason,
    AddTime: timeOf(placedAt),
    PaymentTime: timeOf(paidAt),
    CancelTime: timeOf(order.cancelledAt),
    DeliveryTime: status === 4 || status === 5 ? timeOf(order.sentAt ?? paidAt) : '',
    FinishTime: timeOf(order.finishedAt),
    PaymentType: order.PaymentType,
    WorkflowID: order.GroupBuyRuleID ? 14 : 0
  }
}

const valuesOf = ({ values }: Goods) => values.map(AttributeValue => ({ AttributeValue }))
/** The parts of a combined item. The id of a part consists of the line's id and the part's place. */
const partsOfLine = (product: Product, line: BookedLine) =>
  partsOf(product).map((part, place) => ({
    SubGoodsID: line.OrderGoodsID * 100 + place,
    GoodsID: part.goods.GoodsID,
    GoodsAliasName: part.product.name,
    GoodsImagePath: part.goods.ThumbImagePath,
    GoodsAttribute: valuesOf(part.goods),
    FinalPrice: money(part.goods.price),
    ScoreFinalPrice: Math.ceil(part.goods.price * 10),
    GoodsCount: line.count
  }))

export function linesOf(world: World, order: BookedOrder): OrderLine[] {
  const pieces = order.lines.reduce((sum, { count }) => sum + count, 0)
  return order.lines.map(line => {
    const { product, goods } = findGoods(line.GoodsID)!
    return {
      OrderGoodsID: line.OrderGoodsID,
      GoodsID: line.GoodsID,
      GoodsTypeID: line.isGift ? 2 : 1,
      ParentID: line.ParentID ?? 0,
      GoodsAliasName: product.name,
      GoodsImagePath: goods.ThumbImagePath,
      GoodsAttribute: valuesOf(goods),
      SalePrice: yuan(line.salePrice),
      FinalPrice: yuan(line.finalPrice),
      ScoreFinalPrice: Math.round((order.points / pieces) * 10) / 10,
      GoodsCount: line.count,
      IsNoStock: Number(Boolean(line.isOut)),
      IscanApply:
        statusOf(order) === 5 && !line.isGift && surplusOf(world, line) && !refundOf(world, order.CoreOrderID) ? 1 : 0,
      SubGoodsList: partsOfLine(product, line)
    }
  })
}

const groupOf = ({ GroupBuyRuleID }: BookedOrder) => {
  const rule = groupRuleOf(GroupBuyRuleID)
  return rule && { hours: rule.hours, left: Math.max(0, rule.size - rule.joined - 1) }
}

const tabs: Record<OrderTab, OrderStatus | undefined> = {
  all: undefined,
  waitpay: 2,
  received: 3,
  waitsign: 4,
  finished: 5,
  closed: 7
}
/** Returns true if the order's number or the name of one of its items contains the keywords. */
export function isFound({ CoreOrderID, lines }: BookedOrder, Keywords: unknown): boolean {
  const word = String(Keywords ?? '').trim()
  return (
    !word ||
    String(CoreOrderID).includes(word) ||
    lines.some(({ GoodsID }) => findGoods(GoodsID)!.product.name.includes(word))
  )
}
function listOf(world: World, orders: BookedOrder[], { PageID, Keywords, Search = 'all', CoreOrderID }: OrderSearch) {
  const found = orders.filter(
    order =>
      (!tabs[Search] || statusOf(order) === tabs[Search]) &&
      (!CoreOrderID || CoreOrderID.map(Number).includes(order.CoreOrderID)) &&
      isFound(order, Keywords)
  )
  return {
    List: page(found, PageID).map(order => {
      const group = groupOf(order)
      return {
        CoreOrderDetail: headOf(order),
        CoreOrderStatus: statusNames[statusOf(order)],
        WorkflowStatus: group && (group.left ? '拼团中' : '拼团成功'),
        OrderType: '商城',
        LatestWayBillRoute: parcelsOf(order)[0]?.WaybillRoute[0] ?? {},
        CoreOrderGoodsDetail: linesOf(world, order),
        GoodsCount: order.lines.reduce((sum, { count }) => sum + count, 0),
        IsCommented: Number(isCommented(order)),
        ShowInvoice: invoiceStateOf(world, order),
        IsGroupBuy: Number(Boolean(group)),
        ScorePaymentPrice: order.points
      }
    })
  }
}
answer(getMyOrderList, (asked, { world, member }) =>
  listOf(world, asked.CoreOrderID ? ordersOf(world, member.MemberID) : mallOrders(world, member.MemberID), asked)
)
answer(getPointsOrderList, (asked, { world, member }) =>
  listOf(world, ordersOf(world, member.MemberID, 'points'), asked)
)

const cancelReasons: Record<string, string> = {
  1: '不想要了',
  2: '地址或电话填错了',
  3: '商品选错了',
  4: '农时已过，暂不需要',
  5: '别处更便宜',
  8: '其他原因'
}
answer(getOrderDetail, ({ CoreOrderID }, { world, member }) => {
  const order = ownOrder(world, member.MemberID, CoreOrderID)
  const {
    consignee: { RealName = '', MobileNumber = '', IsDefault, ProvinceName, CityName, CountyName, OnlyAddress },
    amounts,
    lines,
    kind
  } = order
  const status = statusOf(order)
  return {
    CoreOrderDetail: headOf(order),
    ExpireTimeStr: `${payWithin / 3600000}小时`,
    IsCommented: Number(isCommented(order)),
    ConsigneeDetail: {
      ConsigneeID: order.CoreOrderID,
      RealName,
      MobileNumber,
      IsDefault,
      ProvinceName,
      CityName,
      CountyName,
      Address: OnlyAddress
    },
    WaybillRoute: parcelsOf(order)[0]?.WaybillRoute ?? [],
    CoreOrderGoodsDetail: linesOf(world, order),
    LeftPayAmount: status === 2 ? yuan(amounts.payment) : '',
    CoreOrderGoodsCount: lines.reduce((sum, { count }) => sum + count, 0),
    CancelReasonList: cancelReasons,
    DeliveryOrder: { IsLock: Number(Boolean(order.isLocked)) },
    IsShowApplyRefundBtn: status === 4 && kind !== 'points' && !refundOf(world, order.CoreOrderID) ? 1 : 0,
    IsScoreOrder: kind === 'points',
    ShowInvoice: invoiceStateOf(world, order)
  }
})

answer(cancelOrder, ({ CoreOrderID, CancelReasonID }, { world, member }) => {
  const order = ownOrder(world, member.MemberID, CoreOrderID)
  const reason = cancelReasons[CancelReasonID]
  if (!reason) throw refuse('请选择取消的原因')
  if (statusOf(order) > 3 || order.isLocked) throw refuse('订单正在发货中，请联系客服')
  cancel(world, order, reason)
})
answer(confirmOrder, ({ CoreOrderID }, { world, member }) => {
  const order = ownOrder(world, member.MemberID, CoreOrderID)
  if (statusOf(order) !== 4) throw refuse('订单还不能确认收货')
  order.finishedAt = Date.now()
})

answer(getOrderPromotionDetail, ({ CoreOrderID }, { world, member }) => {
  const order = ownOrder(world, member.MemberID, CoreOrderID)
  const group = groupOf(order)
  if (!group) return { GroupBuyDetail: {} }
  const { product, goods } = findGoods(order.lines[0]!.GoodsID)!
  const {
    hours: [from, to],
    left
  } = group
  return {
    GroupBuyDetail: {
      CoreOrderID: order.CoreOrderID,
      GoodsID: goods.GoodsID,
      GoodsAliasName: product.name,
      ThumbImagePath: goods.ThumbImagePath,
      StartTime: inHours(from),
      EndTime: inHours(to),
      GroupBuyStatusID: left ? 1 : 2,
      LeftPurchaserCount: left
    }
  }
})

// Snapshots. Items do not change in the stand-in, so a snapshot shows the current item.

function snapshotOf(GoodsID: number, GoodsCount: number): GoodsSnapshot {
  const { product, goods } = findGoods(GoodsID)!
  const { GoodsAliasName, GoodsImageList, PackingUnit } = goodsInfo(product, goods)
  return {
    GoodsID,
    GoodsAliasName,
    GoodsImagesList: GoodsImageList,
    GoodsAttribute: valuesOf(goods),
    GoodsCount,
    PackingUnit
  }
}
function ownLine(world: World, MemberID: number, OrderGoodsID: number): BookedLine {
  const line = ordersOf(world, MemberID)
    .flatMap(({ lines }) => lines)
    .find(each => each.OrderGoodsID === OrderGoodsID)
  if (!line) throw refuse('交易快照不存在')
  return line
}
answer(getSnapshotOrderGoodsList, ({ CoreOrderID }, { world, member }) => {
  const order = ownOrder(world, member.MemberID, CoreOrderID)
  return { IsScoreOrder: order.kind === 'points', OrderGoodsList: linesOf(world, order) }
})
answer(getMainGoods, ({ OrderGoodsID }, { world, member }) => {
  const line = ownLine(world, member.MemberID, Number(OrderGoodsID))
  return {
    OrderGoodsDetail: {
      ...snapshotOf(line.GoodsID, line.count),
      SubGoodsList: partsOfLine(findGoods(line.GoodsID)!.product, line)
    }
  }
})
answer(getDeputyGoods, ({ SubGoodsID }, { world, member }) => {
  const line = ownLine(world, member.MemberID, Math.floor(Number(SubGoodsID) / 100))
  const part = partsOfLine(findGoods(line.GoodsID)!.product, line).find(each => each.SubGoodsID === Number(SubGoodsID))
  if (!part) throw refuse('交易快照不存在')
  return { SubGoodsDetail: snapshotOf(part.GoodsID, part.GoodsCount) }
})

answer(getWechatPaySuccessed, ({ CoreOrderID, TransactionID }, { world, member }) => {
  const order = ownOrder(world, member.MemberID, CoreOrderID)
  if (!order.paidAt || order.TransactionID !== Number(TransactionID)) throw refuse('支付结果确认中，请稍后在订单中查看')
  return {
    CoreOrderDetail: {
      CoreOrderID: order.CoreOrderID,
      RealPayAmount: yuan(order.amounts.payment),
      BalanceDeductionAmount: yuan(order.amounts.balance)
    }
  }
})
answer(getOfflineInfo, ({ CoreOrderID }, { world, member }) => {
  const order = ownOrder(world, member.MemberID, CoreOrderID)
  return {
    CoreOrderDetail: { CoreOrderID: order.CoreOrderID, PaymentAmount: yuan(order.amounts.payment) },
    AccountList: shopAccounts
  }
})
