import type { CoreOrder, OrderListEntry } from '../../api/orders/order'
import { cents, yuan } from '../money'

/** One that is paid in part waits for the rest. */
export const isPaid = ({ CoreOrderStatusID }: CoreOrder) =>
  CoreOrderStatusID > 2 && ![7, 10].includes(CoreOrderStatusID)
/** What is still to be paid of it. */
export const dueOf = (order: CoreOrder) =>
  yuan(isPaid(order) ? 0 : cents(order.PaymentAmount) - cents(order.RealPayAmount))
/** An order says it itself, or its head does. */
export const isCommented = (order: Pick<OrderListEntry, 'IsCommented' | 'CoreOrderDetail'>) =>
  (order.IsCommented ?? order.CoreOrderDetail.IsCommented) !== 0
