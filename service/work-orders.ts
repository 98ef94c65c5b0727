import type { AftersaleApplication, ReturnDelivery, ServiceAddress } from '../src/api/after-sales'
import type { DeliveryAddress } from '../src/api/address'
import { addressesOf } from './address'
import { findGoods, partsOf } from './content/goods'
import { minutesAgo } from './host/times'
import { perWorld, type World } from './host/world'
import type { BookedLine, BookedOrder } from './order-book'

/** Every application for after-sales service. How it stands follows from its times. */
export interface BookedService {
  WorkOrderID: number
  MemberID: number
  CoreOrderID: number
  /** 1 return, 3 exchange, 6 refund of the whole order */
  type: 1 | 3 | 6
  /** the line or the part of a group; absent for a whole order */
  OrderGoodsID?: number
  count: number
  form: Pick<AftersaleApplication, 'ReasonID' | 'ApplyQuestion' | 'RefundModeID' | 'ReturnModeID' | 'ImageList' | 'VedioList' | 'PickupDate' | 'PickTimeID'>
  pickup?: ServiceAddress
  receiver?: ServiceAddress
  parcels: ReturnDelivery[]
  addedAt: number
  /** Infinity: not yet */
  acceptedAt: number
  sentAt?: number
  finishedAt?: number
  cancelledAt?: number
}

/** Each step that the shop takes by itself comes so long after the one before. */
export const stepAfter = 60000
export const isFetched = ({ type, form }: BookedService) => type !== 6 && Number(form.ReturnModeID) === 2

export const serviceAddress = ({ RealName, MobileNumber, ProvinceID, CityID, CountyID, ProvinceName, CityName, CountyName, OnlyAddress }: DeliveryAddress): ServiceAddress => ({
  RealName, MobileNumber, ProvinceID, CityID, CountyID, Province: ProvinceName, City: CityName, County: CountyName, Address: OnlyAddress
})

const day = 24 * 60
const form = { ReasonID: 1, ApplyQuestion: '', RefundModeID: 2, ReturnModeID: 1, ImageList: [], VedioList: [] }
/** The farmer's applications: one waits for the shop, one for his parcel, one for the warehouse; one is finished, one cancelled. */
const standing: Omit<BookedService, 'WorkOrderID' | 'MemberID'>[] = [
  { CoreOrderID: 26120802, type: 6, count: 5, form: { ...form, ReasonID: 4, ApplyQuestion: '下雨封路，快递一直没到。' }, parcels: [], addedAt: minutesAgo(90), acceptedAt: Infinity },
  {
    CoreOrderID: 26120816, OrderGoodsID: 261208163, type: 3, count: 1, parcels: [], addedAt: minutesAgo(2 * day), acceptedAt: minutesAgo(1.5 * day),
    form: { ...form, ReasonID: 2, ApplyQuestion: '弹簧松了，剪完不回弹。\n视频里能看到。', ImageList: ['photo/apple-1-720x720.jpg', 'photo/apple-2-720x720.jpg'], VedioList: ['video/field-1.webm'] }
  },
  {
    CoreOrderID: 26120816, OrderGoodsID: 261208163, type: 1, count: 1, form: { ...form, ApplyQuestion: '多买了一把。' }, addedAt: minutesAgo(5 * day), acceptedAt: minutesAgo(4.5 * day), sentAt: minutesAgo(day), finishedAt: Infinity,
    parcels: [{ DeliveryAgency: '禾达快运', DeliveryNumber: 'HD7700123456' }]
  },
  {
    CoreOrderID: 26120872, OrderGoodsID: 261208722, type: 1, count: 1, form: { ...form, ReasonID: 3, ApplyQuestion: '锹面和图片不一样。' }, addedAt: minutesAgo(4 * day), acceptedAt: minutesAgo(3.8 * day), sentAt: minutesAgo(3 * day),
    finishedAt: minutesAgo(2 * day), parcels: [{ DeliveryAgency: '禾达快运', DeliveryNumber: 'HD7700123401' }, { DeliveryAgency: '乡村速递', DeliveryNumber: 'XC=20&26' }]
  },
  { CoreOrderID: 26120872, OrderGoodsID: 261208723, type: 3, count: 1, form: { ...form, ApplyQuestion: '想换20cm孔距的。' }, parcels: [], addedAt: minutesAgo(4.6 * day), acceptedAt: Infinity, cancelledAt: minutesAgo(4.5 * day) }
]
const services = perWorld(world => {
  const home = serviceAddress(addressesOf(world, 1001)[0]!)
  return standing.map((entry, place): BookedService => ({ ...entry, WorkOrderID: 26121908 - place, MemberID: 1001, ...entry.type !== 6 && { pickup: home, receiver: home } }))
})

/** Newest first. */
export const servicesOf = (world: World, MemberID: number) => services(world).filter(each => each.MemberID === MemberID).sort((a, b) => b.addedAt - a.addedAt)

export function bookService(world: World, facts: Omit<BookedService, 'WorkOrderID'>): BookedService {
  const booked = { ...facts, WorkOrderID: Math.max(...services(world).map(({ WorkOrderID }) => WorkOrderID)) + 1 }
  services(world).push(booked)
  return booked
}

/** What after-sales service takes back: a line, or a part of a group, with the number of its line and its place. */
export type Piece = Pick<BookedLine, 'OrderGoodsID' | 'GoodsID' | 'count' | 'finalPrice' | 'isGift'>
export const partsOfLine = ({ OrderGoodsID, GoodsID, count, isGift }: BookedLine): Piece[] => partsOf(findGoods(GoodsID)!.product)
  .map(({ goods }, place) => ({ OrderGoodsID: OrderGoodsID * 100 + place, GoodsID: goods.GoodsID, count, finalPrice: Math.round(goods.price * 100), isGift }))
export const findPiece = ({ lines }: BookedOrder, OrderGoodsID: unknown) => lines.flatMap(line => [line, ...partsOfLine(line)]).find(piece => piece.OrderGoodsID === Number(OrderGoodsID))

/** The applications that hold pieces of a line: its own, those of its parts, and for a part those of its line. */
const concerns = (of: number | undefined, OrderGoodsID: number) => of !== undefined && (of === OrderGoodsID || Math.floor(of / 100) === OrderGoodsID || of === Math.floor(OrderGoodsID / 100))
/** How many pieces are still open to after-sales service. An application that is being changed holds none. */
export const surplusOf = (world: World, { OrderGoodsID, count }: Piece, changed?: unknown) => services(world)
  .filter(each => concerns(each.OrderGoodsID, OrderGoodsID) && !each.cancelledAt && each.WorkOrderID !== Number(changed)).reduce((left, each) => Math.max(0, left - each.count), count)
export const refundOf = (world: World, CoreOrderID: number) => services(world).find(each => each.type === 6 && each.CoreOrderID === CoreOrderID && !each.cancelledAt)
