import { getOrderLogistics, type PackageWaybill } from '../../src/api/orders/logistics'
import { $formatDateTimeS } from '../../src/utils/dates'
import { answer, refuse } from '../host/answer'
import { findOrder, statusOf, type BookedOrder } from './order-book'

const steps = [
  '商家已发货，等待揽收',
  '【潍坊转运中心】已揽收，发往目的地',
  '【寿光分拨中心】已到达',
  '【孙家集营业点】快递员正在派件',
  '已签收，签收人：本人'
]

const stepTime = 5 * 3600000

/** The parcels of an order. There are none until it has been sent. */
export function parcelsOf(order: BookedOrder): PackageWaybill[] {
  const status = statusOf(order)
  if (status !== 4 && status !== 5) return []
  const sentAt = order.sentAt ?? order.paidAt!
  const between = order.finishedAt ? Math.min(stepTime, (order.finishedAt - sentAt) / (steps.length - 1)) : stepTime
  const parcel = (place: number, most: number, Memo = ''): PackageWaybill => {
    const reached = Math.min(most, order.finishedAt ? most : 1 + Math.floor((Date.now() - sentAt) / between))
    return {
      WaybillNumber: `YT${order.CoreOrderID}${place}`,
      WaybillStatusID: reached === 5 ? 3 : reached ? 2 : 1,
      WaybillStatus: reached === 5 ? '已签收' : reached ? '运输中' : '待发货',
      Memo,
      WaybillRoute: steps
        .slice(0, reached)
        .map((text, step) => ({ Memo: text, Time: $formatDateTimeS(sentAt + step * between) }))
        .toReversed()
    }
  }
  // Until the order has been received, several pieces travel in up to three parcels, of which only the second one
  // arrives.
  const pieces = order.lines.reduce((sum, { count }) => sum + count, 0)
  return status === 5
    ? [parcel(1, 5)]
    : [parcel(1, 4), parcel(2, 5), parcel(3, 0, '仓库正在备货，预计明天发出')].slice(0, pieces)
}

export const carrier = { BrandName: '禾达快运', ServicePhone: '400-800-1234' }

answer(getOrderLogistics, ({ CoreOrderID }, { world, member }) => {
  const order = findOrder(world, CoreOrderID)
  if (order?.MemberID !== member.MemberID) throw refuse('订单不存在')
  const Route = parcelsOf(order)
  return Route.length
    ? { Brand: carrier, DeliveryOrder: { WaybillNumber: Route[0]!.WaybillNumber }, Route }
    : { Brand: {}, DeliveryOrder: {}, Route }
})
