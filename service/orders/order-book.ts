import type { DeliveryAddress } from '../../src/api/orders/address'
import type { InvoiceChoice } from '../../src/api/money/invoice'
import { addressesOf } from './address'
import { findGoods, products } from '../content/goods'
import { whenDue } from '../host/answer'
import { minutesAgo } from '../host/times'
import { perWorld, type World } from '../host/world'
import { addMovement } from '../money/wallet'

/** A line of an order. Prices are in cents. */
export interface BookedLine {
  OrderGoodsID: number
  GoodsID: number
  count: number
  /** the usual price of a piece, and below the price that was paid */
  salePrice: number
  finalPrice: number
  isGift?: boolean
  /** the line that the gift belongs to */
  ParentID?: number
  isCommented?: boolean
  /** the gift was out of stock */
  isOut?: boolean
}

/** An order of any kind. Amounts are in cents. The status follows from the times. */
export interface BookedOrder {
  CoreOrderID: number
  MemberID: number
  kind: 'mall' | 'bulk' | 'trial' | 'points' | 'gift'
  lines: BookedLine[]
  consignee: DeliveryAddress
  amounts: {
    goods: number
    delivery: number
    promotion: number
    coupon: number
    score: number
    balance: number
    payment: number
  }
  /** points spent */
  points: number
  CouponCodeID?: number
  /** how much of the payment has been refunded */
  refunded?: number
  invoice?: InvoiceChoice
  GroupBuyRuleID?: number
  /** the order is being packed and can no longer be changed */
  isLocked?: boolean
  placedAt: number
  paidAt?: number
  PaymentType?: string
  /** id of the latest payment */
  TransactionID?: number
  /** Infinity: the order is not sent until a test does so */
  sentAt?: number
  finishedAt?: number
  cancelledAt?: number
  CancelReason?: string
}

/** 2 to be paid, 3 to be sent, 4 on its way, 5 finished, 7 cancelled */
export type OrderStatus = 2 | 3 | 4 | 5 | 7
export const statusNames: Record<OrderStatus, string> = {
  2: '待付款',
  3: '待发货',
  4: '待收货',
  5: '已完成',
  7: '已取消'
}

/** Orders that are placed while the service runs have a higher number. */
const firstOrder = 26121000

/** Milliseconds until an unpaid order is cancelled, and until a paid one is sent. */
export const payWithin = 24 * 3600000
const sendAfter = 60000

export function statusOf(order: BookedOrder): OrderStatus {
  if (order.cancelledAt) return 7
  if (order.finishedAt) return 5
  if (!order.paidAt) return order.placedAt + payWithin < Date.now() ? 7 : 2
  return (order.sentAt ?? order.paidAt + sendAfter) <= Date.now() ? 4 : 3
}

const noAmounts: BookedOrder['amounts'] = {
  goods: 0,
  delivery: 0,
  promotion: 0,
  coupon: 0,
  score: 0,
  balance: 0,
  payment: 0
}

type OrderParts = Partial<Omit<BookedOrder, 'amounts' | 'lines'>> & {
  lines: [GoodsID: number, count: number, more?: Partial<BookedLine>][]
  amounts?: Partial<BookedOrder['amounts']>
}

/** Creates an order with the current prices. Missing `amounts` are calculated from the lines. */
function bookedOrder(
  CoreOrderID: number,
  MemberID: number,
  consignee: DeliveryAddress,
  { lines, amounts, ...facts }: OrderParts
): BookedOrder {
  const booked = lines.map(([GoodsID, count, more], place): BookedLine => {
    const { product, goods } = findGoods(GoodsID)!
    const salePrice = Math.round(goods.price * 100)
    return {
      OrderGoodsID: CoreOrderID * 10 + place + 1,
      GoodsID,
      count,
      salePrice,
      finalPrice: more?.isGift ? 0 : Math.round(salePrice * (product.share ?? 1)),
      ...more
    }
  })
  const goods = booked.reduce((sum, { count, finalPrice }) => sum + count * finalPrice, 0)
  return {
    CoreOrderID,
    MemberID,
    kind: 'mall',
    lines: booked,
    consignee,
    points: 0,
    placedAt: Date.now(),
    amounts: { ...noAmounts, goods, payment: goods, ...amounts },
    ...facts
  }
}

const goods = (begin: string) => products.find(({ name }) => name.startsWith(begin))!.goods[0]!.GoodsID
const paid = (minutes: number) => ({
  placedAt: minutesAgo(minutes + 2),
  paidAt: minutesAgo(minutes),
  PaymentType: '微信支付'
})
const day = 24 * 60
/** The farmer's newest orders, at least one in each status. */
const initialOrders: OrderParts[] = [
  {
    lines: [
      [goods('PO大棚膜'), 50],
      [goods('磷酸二氢钾'), 1]
    ],
    placedAt: minutesAgo(35)
  },
  { lines: [[goods('SK5修枝剪'), 3]], ...paid(50), sentAt: Infinity },
  {
    lines: [
      [goods('黑地膜'), 1],
      [goods('劳保手套'), 12, { isGift: true }]
    ],
    ...paid(3 * 60),
    sentAt: Infinity,
    isLocked: true
  },
  { lines: [[goods('黄色诱虫板'), 100]], ...paid(2 * day), sentAt: minutesAgo(1.5 * day) },
  {
    lines: [
      [goods('海藻酸叶面肥'), 2],
      [goods('园艺锹'), 1],
      [goods('贴片式滴灌带'), 1]
    ],
    ...paid(9 * day),
    sentAt: minutesAgo(8 * day),
    finishedAt: minutesAgo(5 * day)
  },
  {
    lines: [[goods('樱桃番茄种子'), 1, { isCommented: true }]],
    ...paid(40 * day),
    sentAt: minutesAgo(39 * day),
    finishedAt: minutesAgo(36 * day)
  },
  {
    lines: [[goods('微喷管'), 1]],
    placedAt: minutesAgo(12 * day),
    cancelledAt: minutesAgo(12 * day - 30),
    CancelReason: '不想要了'
  },
  { kind: 'trial', lines: [[goods('氨基酸水溶肥'), 1]], ...paid(day), sentAt: Infinity },
  {
    kind: 'trial',
    lines: [[goods('钙镁硼锌叶面肥'), 1, { isCommented: true }]],
    ...paid(30 * day),
    sentAt: minutesAgo(29 * day),
    finishedAt: minutesAgo(26 * day)
  },
  {
    kind: 'points',
    lines: [[goods('劳保手套'), 12]],
    points: 150,
    amounts: { goods: 0, payment: 0 },
    ...paid(9 * 60),
    sentAt: Infinity
  },
  {
    lines: [[goods('硫酸钾型复合肥'), 2, { finalPrice: 11210 }]],
    GroupBuyRuleID: 5011,
    ...paid(5 * 60),
    sentAt: Infinity
  },
  {
    kind: 'points',
    lines: [[goods('园艺锹'), 1]],
    points: 200,
    amounts: { goods: 0, payment: 0 },
    ...paid(3 * day),
    sentAt: minutesAgo(2 * day)
  },
  {
    lines: [
      [goods('电动喷雾器'), 2, { isCommented: true }],
      [goods('滴灌套装'), 1, { isCommented: true }],
      [goods('SK5修枝剪'), 4, { isCommented: true }],
      [goods('劳保手套'), 12, { isGift: true }]
    ],
    ...paid(10 * day),
    sentAt: minutesAgo(9 * day),
    finishedAt: minutesAgo(7 * day)
  },
  {
    lines: [
      [goods('矿源黄腐酸钾'), 2],
      [goods('硝酸钙'), 1],
      [goods('枯草芽孢杆菌'), 1]
    ],
    ...paid(4 * day),
    sentAt: minutesAgo(3 * day)
  },
  {
    lines: [
      [goods('生根粉'), 2],
      [goods('液体硼肥'), 3]
    ],
    ...paid(5 * day),
    sentAt: minutesAgo(4 * day)
  }
]

/** The lines of older orders that the farmer has received, newest first. Most of these orders have been invoiced. */
const olderOrders: OrderParts['lines'][] = [
  [
    [goods('大量元素水溶肥 平衡'), 4],
    [goods('劳保手套'), 12, { isGift: true, ParentID: 261109001 }],
    [goods('25%嘧菌酯'), 2],
    [goods('番茄套餐'), 1],
    [goods('园艺锹'), 1, { isGift: true, ParentID: 261109003, isOut: true }],
    [goods('生根粉'), 3, { isGift: true }]
  ],
  [[goods('尿素'), 5]],
  [
    [goods('液体硼肥'), 2],
    [goods('螯合铁'), 1]
  ],
  [[goods('黑地膜'), 2]],
  [[goods('磷酸二铵'), 2]],
  [[goods('硫酸钾型复合肥'), 6]],
  [[goods('腐熟羊粪'), 20]],
  [[goods('微喷管'), 3]],
  [[goods('电动喷雾器'), 1]],
  [[goods('滴灌套装'), 1]],
  [[goods('蓝色诱虫板'), 50]],
  [[goods('硝酸钙'), 4]],
  [[goods('矿源黄腐酸钾'), 3]],
  [[goods('枯草芽孢杆菌'), 2]],
  [[goods('滴箭套装'), 2]]
]
const receivedOrder = (lines: OrderParts['lines'], place: number): OrderParts => ({
  lines: lines.map(([GoodsID, count, more]) => [GoodsID, count, { ...more, isCommented: true }]),
  ...paid((45 + place) * day),
  sentAt: minutesAgo((10 + place) * day),
  finishedAt: minutesAgo((7 + place) * day)
})
export const olderOrderID = (place: number) => 26110900 - place * 7

const orders = perWorld<BookedOrder[]>(world => {
  const [home] = addressesOf(world, 1001)
  return [
    ...initialOrders.map((order, place) => bookedOrder(26120900 - place * 7, 1001, home!, order)),
    ...olderOrders.map((lines, place) => bookedOrder(olderOrderID(place), 1001, home!, receivedOrder(lines, place)))
  ]
})

whenDue('unpaid orders', world => {
  for (const order of orders(world))
    if (!order.cancelledAt && statusOf(order) === 7) cancelOrder(world, order, '超时未付款', order.placedAt + payWithin)
})

/** The amount for which an order can be invoiced. */
export const billOf = ({ amounts, refunded = 0 }: BookedOrder) => amounts.payment - refunded

/** How many pieces have been ordered since the service began, without cancelled orders. */
export const soldOf = (world: World, GoodsID: number) =>
  orders(world)
    .filter(order => order.CoreOrderID > firstOrder && !order.cancelledAt)
    .flatMap(({ lines }) => lines)
    .reduce((sum, line) => sum + (line.GoodsID === GoodsID ? line.count : 0), 0)

/** The orders of a member, newest first. */
export const ordersOf = (world: World, MemberID: number, kind?: BookedOrder['kind']) =>
  orders(world)
    .filter(order => order.MemberID === MemberID && (!kind || order.kind === kind))
    .sort((a, b) => b.placedAt - a.placedAt)

export const findOrder = (world: World, CoreOrderID: number | string) =>
  orders(world).find(order => order.CoreOrderID === Number(CoreOrderID))

/** Places an order and deducts its points and balance. The caller has checked stock and amounts. */
export function placeOrder(world: World, MemberID: number, consignee: DeliveryAddress, parts: OrderParts): BookedOrder {
  const order = bookedOrder(
    Math.max(
      firstOrder,
      ...orders(world).map(({ CoreOrderID, lines }) => CoreOrderID + Math.floor(lines.length / 10))
    ) + 1,
    MemberID,
    consignee,
    parts
  )
  orders(world).push(order)
  addMovement(
    world,
    MemberID,
    'points',
    -order.points,
    order.kind === 'points' ? '兑换商品' : '订单抵扣',
    order.CoreOrderID
  )
  addMovement(world, MemberID, 'balance', -order.amounts.balance, '订单支付', order.CoreOrderID)
  return order
}

/** Cancels an order and returns its points and balance. */
export function cancelOrder(world: World, order: BookedOrder, CancelReason: string, cancelledAt = Date.now()): void {
  if (order.cancelledAt) return
  Object.assign(order, { cancelledAt, CancelReason })
  addMovement(world, order.MemberID, 'points', order.points, '订单取消退回', order.CoreOrderID)
  addMovement(world, order.MemberID, 'balance', order.amounts.balance, '订单取消退回', order.CoreOrderID)
}
