import { getOrderConsignee, modifyOrderConsignee } from '../../src/api/orders/address'
import { checkConsigneeEdit } from '../../src/api/orders/order'
import { addressFrom, checkReached } from './address'
import { answer, refuse } from '../host/answer'
import type { World } from '../host/world'
import { findOrder, statusOf, type BookedOrder } from './order-book'

/** Returns an order of the member. Refuses the orders of others. */
export function ownOrder(world: World, MemberID: number, CoreOrderID: number | string): BookedOrder {
  const order = findOrder(world, CoreOrderID)
  if (order?.MemberID !== MemberID) throw refuse('订单不存在')
  return order
}

function checkEdit(order: BookedOrder): void {
  if (statusOf(order) > 3 || order.isLocked) throw refuse('订单已锁定，不能修改收货地址', '', 20001)
}
answer(checkConsigneeEdit, ({ CoreOrderID }, { world, member }) =>
  checkEdit(ownOrder(world, member.MemberID, CoreOrderID))
)

answer(getOrderConsignee, ({ CoreOrderID }, { world, member }) => {
  const {
    RealName = '',
    MobileNumber = '',
    OnlyAddress,
    ...place
  } = ownOrder(world, member.MemberID, CoreOrderID).consignee
  return { Consignee: { ...place, RealName, MobileNumber, Address: OnlyAddress } }
})
answer(modifyOrderConsignee, ({ CoreOrderID, ...form }, { world, member }) => {
  const order = ownOrder(world, member.MemberID, CoreOrderID)
  checkEdit(order)
  const consignee = addressFrom(form, { AddressID: 0 })
  checkReached(consignee)
  order.consignee = consignee
})
