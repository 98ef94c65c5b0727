import type { AftersaleApplication, ReturnDelivery, ServiceAddress } from '../../src/api/orders/after-sales'
import type { DeliveryAddress } from '../../src/api/orders/address'
import { addressesOf } from './address'
import { findGoods, money, partsOf, yuan } from '../content/goods'
import { minutesAgo } from '../host/times'
import { whenDue } from '../host/answer'
import { perWorld, type World } from '../host/world'
import { findOrder, type BookedLine, type BookedOrder } from './order-book'
import { addMovement } from '../money/wallet'

/** An application for after-sales service. Its status follows from its times. */
export interface BookedService {
  WorkOrderID: number
  MemberID: number
  CoreOrderID: number
  /** 1 return, 3 exchange, 6 refund of the whole order */
  type: 1 | 3 | 6
  /** the line, or the part of a combined item; missing for a whole order */
  OrderGoodsID?: number
  count: number
  form: Pick<
    AftersaleApplication,
    | 'ReasonID'
    | 'ApplyQuestion'
    | 'RefundModeID'
    | 'ReturnModeID'
    | 'ImageList'
    | 'VedioList'
    | 'PickupDate'
    | 'PickTimeID'
  >
  pickup?: ServiceAddress
  receiver?: ServiceAddress
  parcels: ReturnDelivery[]
  addedAt: number
  /** Infinity: not accepted yet */
  acceptedAt: number
  sentAt?: number
  finishedAt?: number
  cancelledAt?: number
  /** the price of the items in cents; `due` is the refund, which is 0 for an exchange */
  price: number
  due: Due
  /** what has been refunded, as text */
  returned?: string
}

/** A refund: `money` in cents, how much of it goes to the `balance`, and points. */
interface Due {
  money: number
  balance: number
  points: number
}

/** Milliseconds until the shop takes the next step of an application. */
export const stepAfter = 60000
export const isFetched = ({ type, form }: BookedService) => type !== 6 && Number(form.ReturnModeID) === 2
export const sendTime = (service: BookedService) =>
  service.sentAt ?? (isFetched(service) ? service.acceptedAt + stepAfter : Infinity)
export const finishTime = (service: BookedService) =>
  service.finishedAt ?? (service.type === 6 ? service.acceptedAt : sendTime(service)) + stepAfter

export const serviceAddress = ({
  RealName,
  MobileNumber,
  ProvinceID,
  CityID,
  CountyID,
  ProvinceName,
  CityName,
  CountyName,
  OnlyAddress
}: DeliveryAddress): ServiceAddress => ({
  RealName,
  MobileNumber,
  ProvinceID,
  CityID,
  CountyID,
  Province: ProvinceName,
  City: CityName,
  County: CountyName,
  Address: OnlyAddress
})

const day = 24 * 60
const form = { ReasonID: 1, ApplyQuestion: '', RefundModeID: 2, ReturnModeID: 1, ImageList: [], VedioList: [] }
/** The farmer's applications: waiting for the shop, for the farmer's parcel, for the warehouse; finished; cancelled. */
const initialServices: Omit<BookedService, 'WorkOrderID' | 'MemberID' | 'price' | 'due'>[] = [
  {
    CoreOrderID: 26120802,
    type: 6,
    count: 5,
    form: { ...form, ReasonID: 4, ApplyQuestion: '下雨封路，快递一直没到。' },
    parcels: [],
    addedAt: minutesAgo(90),
    acceptedAt: Infinity
  },
  {
    CoreOrderID: 26120816,
    OrderGoodsID: 261208163,
    type: 3,
    count: 1,
    parcels: [],
    addedAt: minutesAgo(2 * day),
    acceptedAt: minutesAgo(1.5 * day),
    form: {
      ...form,
      ReasonID: 2,
      ApplyQuestion: '弹簧松了，剪完不回弹。\n视频里能看到。',
      ImageList: ['photo/apple-1-720x720.jpg', 'photo/apple-2-720x720.jpg'],
      VedioList: ['video/field-1.webm']
    }
  },
  {
    CoreOrderID: 26120816,
    OrderGoodsID: 261208163,
    type: 1,
    count: 1,
    form: { ...form, ApplyQuestion: '多买了一把。' },
    addedAt: minutesAgo(5 * day),
    acceptedAt: minutesAgo(4.5 * day),
    sentAt: minutesAgo(day),
    finishedAt: Infinity,
    parcels: [{ DeliveryAgency: '禾达快运', DeliveryNumber: 'HD7700123456' }]
  },
  {
    CoreOrderID: 26120872,
    OrderGoodsID: 261208722,
    type: 1,
    count: 1,
    form: { ...form, ReasonID: 3, ApplyQuestion: '锹面和图片不一样。' },
    addedAt: minutesAgo(4 * day),
    acceptedAt: minutesAgo(3.8 * day),
    sentAt: minutesAgo(3 * day),
    finishedAt: minutesAgo(2 * day),
    parcels: [
      { DeliveryAgency: '禾达快运', DeliveryNumber: 'HD7700123401' },
      { DeliveryAgency: '乡村速递', DeliveryNumber: 'XC=20&26' }
    ]
  },
  {
    CoreOrderID: 26120872,
    OrderGoodsID: 261208723,
    type: 3,
    count: 1,
    form: { ...form, ApplyQuestion: '想换20cm孔距的。' },
    parcels: [],
    addedAt: minutesAgo(4.6 * day),
    acceptedAt: Infinity,
    cancelledAt: minutesAgo(4.5 * day)
  }
]
const services = perWorld(world => {
  const home = serviceAddress(addressesOf(world, 1001)[0]!)
  const booked: BookedService[] = []
  for (const [place, entry] of initialServices.entries()) {
    const addresses = entry.type !== 6 && { pickup: home, receiver: home }
    const due = dueFor(booked, findOrder(world, entry.CoreOrderID)!, entry)
    booked.push({ ...entry, ...addresses, ...due, WorkOrderID: 26121908 - place, MemberID: 1001 })
  }
  return booked
})

/** The applications of a member, newest first. */
export const servicesOf = (world: World, MemberID: number) =>
  services(world)
    .filter(each => each.MemberID === MemberID)
    .sort((a, b) => b.addedAt - a.addedAt)

/** Makes the shop take the next step of an application at once. */
export function takeNextStep(world: World, WorkOrderID: number): void {
  const service = services(world).find(each => each.WorkOrderID === WorkOrderID)!
  for (const time of ['acceptedAt', 'sentAt'] as const) if (service[time]) service[time] -= stepAfter
}

/** Stores a new application, or the new values of the one that is `changed`. */
export function bookService(
  world: World,
  facts: Omit<BookedService, 'WorkOrderID' | 'price' | 'due'>,
  changed?: BookedService
): BookedService {
  const all = services(world)
  const due = dueFor(
    all.filter(each => each !== changed),
    findOrder(world, facts.CoreOrderID)!,
    facts
  )
  if (changed) return Object.assign(changed, facts, due)
  const booked = { ...facts, ...due, WorkOrderID: Math.max(...all.map(({ WorkOrderID }) => WorkOrderID)) + 1 }
  all.push(booked)
  return booked
}

/** An item that can be returned: a line of an order or a part of a combined item. */
export type Piece = Pick<BookedLine, 'OrderGoodsID' | 'GoodsID' | 'count' | 'finalPrice' | 'isGift'>
/**
 * Returns the parts of a combined item. Their prices add up to the price of the line, and their ids consist of the
 * line's id and a place.
 */
export function partsOfLine({ OrderGoodsID, GoodsID, count, finalPrice, isGift }: BookedLine): Piece[] {
  const parts = partsOf(findGoods(GoodsID)!.product)
  const single = parts.reduce((sum, { goods }) => sum + goods.price, 0)
  return parts.map(({ goods: { GoodsID: part, price } }, place) => ({
    OrderGoodsID: OrderGoodsID * 100 + place,
    GoodsID: part,
    count,
    finalPrice: (finalPrice * price) / single,
    isGift
  }))
}
export const findPiece = ({ lines }: BookedOrder, OrderGoodsID: unknown) =>
  lines.flatMap(line => [line, ...partsOfLine(line)]).find(piece => piece.OrderGoodsID === Number(OrderGoodsID))

/**
 * Returns true if an application for the line `of` also concerns `OrderGoodsID`: a line and its parts concern each
 * other.
 */
const concerns = (of: number | undefined, OrderGoodsID: number) =>
  of !== undefined &&
  (of === OrderGoodsID || Math.floor(of / 100) === OrderGoodsID || of === Math.floor(OrderGoodsID / 100))
/** How many pieces can still be returned or exchanged. `changed` is an application to be replaced, which does not count. */
export const surplusOf = (world: World, { OrderGoodsID, count }: Piece, changed?: unknown) =>
  services(world)
    .filter(
      each => concerns(each.OrderGoodsID, OrderGoodsID) && !each.cancelledAt && each.WorkOrderID !== Number(changed)
    )
    .reduce((left, each) => Math.max(0, left - each.count), count)
export const refundOf = (world: World, CoreOrderID: number) =>
  services(world).find(each => each.type === 6 && each.CoreOrderID === CoreOrderID && !each.cancelledAt)

// Refunds

/**
 * The amount of an order that has not been refunded, and the price of the items left. Exchanged items count as left.
 */
function restOf(all: BookedService[], { CoreOrderID, lines, amounts, points }: BookedOrder): Due & { price: number } {
  const money = Math.max(0, amounts.payment + amounts.balance - amounts.delivery)
  const price = lines.reduce((sum, { finalPrice, count }) => sum + finalPrice * count, 0)
  const rest = { money, balance: Math.min(amounts.balance, money), points, price }
  for (const { due, price: returned } of all.filter(
    each => each.CoreOrderID === CoreOrderID && each.type === 1 && !each.cancelledAt
  )) {
    rest.price -= returned
    for (const kind of ['money', 'balance', 'points'] as const) rest[kind] -= due[kind]
  }
  return rest
}

/**
 * Returns the refund for one piece in yuan: its share of the amount that has not been refunded. All refunds of an order
 * add up to what was paid for its items.
 */
const shareOf = ({ money, price }: ReturnType<typeof restOf>, { finalPrice }: Piece) =>
  price > 0 ? ((money / 100) * finalPrice) / price : 0
export const returnPrice = (world: World, order: BookedOrder, piece: Piece, changed?: BookedService) =>
  shareOf(
    restOf(
      services(world).filter(each => each !== changed),
      order
    ),
    piece
  )

type Asked = Pick<BookedService, 'type' | 'OrderGoodsID' | 'count'>
function dueFor(
  all: BookedService[],
  order: BookedOrder,
  { type, OrderGoodsID, count }: Asked
): Pick<BookedService, 'due' | 'price'> {
  const { payment, balance } = order.amounts
  if (type === 6) return { price: 0, due: { money: payment + balance, balance, points: order.points } }
  const rest = restOf(all, order)
  const piece = findPiece(order, OrderGoodsID)!
  const price = piece.finalPrice * count
  const part = type === 1 && rest.price > 0 ? price / rest.price : 0
  return {
    price,
    due: {
      money: part && Math.round(count * shareOf(rest, piece) * 100),
      balance: Math.round(rest.balance * part),
      points: Math.round(rest.points * part)
    }
  }
}
/** The refund of an application. If the member has chosen the balance, all money goes there. */
export const dueOf = ({ due, form }: BookedService): Due =>
  Number(form.RefundModeID) === 1 ? { ...due, balance: due.money } : due

function payRefund(world: World, order: BookedOrder, service: BookedService): void {
  const { money: all, balance, points } = dueOf(service)
  addMovement(world, order.MemberID, 'balance', balance, '售后退款', order.CoreOrderID)
  addMovement(world, order.MemberID, 'points', points, '售后退回', order.CoreOrderID)
  order.refunded = (order.refunded ?? 0) + service.due.money - service.due.balance
  const isRefund = service.type === 6
  if (isRefund && !order.finishedAt) Object.assign(order, { cancelledAt: finishTime(service), CancelReason: '已退款' })
  const isWhole =
    isRefund ||
    restOf(
      services(world).filter(each => each === service || each.returned),
      order
    ).price < 1
  service.returned =
    [
      all > balance && `原支付方式￥${money((all - balance) / 100)}`,
      balance && `账户余额￥${yuan(balance)}`,
      points && `${points}积分`,
      isWhole && order.CouponCodeID && '优惠券'
    ]
      .filter(Boolean)
      .join('、') || '0元'
  if (isWhole) delete order.CouponCodeID
}

whenDue('refunds', world => {
  for (const service of services(world).filter(
    ({ type, returned, cancelledAt }) => type !== 3 && !returned && !cancelledAt
  )) {
    const order = findOrder(world, service.CoreOrderID)!
    // The member has accepted the parcel: this cancels the refund.
    if (service.type === 6 && (order.finishedAt ?? 0) > service.addedAt) service.cancelledAt = order.finishedAt
    else if (finishTime(service) <= Date.now()) payRefund(world, order, service)
  }
})
