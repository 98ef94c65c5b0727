/*
 * Shows and changes the delivery address of a booked order. Both calls go through `ownOrder`, so a
 * member reaches only his own orders.
 */
import { getOrderConsignee, modifyOrderConsignee } from '../src/api/address'
import { addressFrom } from './address'
import { answer, refuse } from './host/answer'
import type { World } from './host/world'
import { findOrder, statusOf, type BookedOrder } from './order-book'

function ownOrder(world: World, MemberID: number, CoreOrderID: number | string): BookedOrder {
  const order = findOrder(world, CoreOrderID)
  // A missing order and another member's order get the same refusal.
  if (order?.MemberID !== MemberID) throw refuse('订单不存在')
  return order
}

answer(getOrderConsignee, ({ CoreOrderID }, { world, member }) => {
  const { RealName = '', MobileNumber = '', OnlyAddress, ...place } = ownOrder(world, member.MemberID, CoreOrderID).consignee
  return { Consignee: { ...place, RealName, MobileNumber, Address: OnlyAddress } }
})
answer(modifyOrderConsignee, ({ CoreOrderID, ...form }, { world, member }) => {
  const order = ownOrder(world, member.MemberID, CoreOrderID)
  if (statusOf(order) > 3) throw refuse('订单已锁定，不能修改收货地址', '', 20001)
  // The form replaces the whole consignee; the old one is not merged in.
  order.consignee = addressFrom(form, { AddressID: 0 })
})
