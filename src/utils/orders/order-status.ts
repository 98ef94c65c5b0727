import type { CoreOrder, OrderListEntry } from '../../api/orders/order'
import { cents, yuan } from '../money'

/** False also for partly paid orders (status 10). */
export const isPaid = ({ CoreOrderStatusID }: CoreOrder) =>
  CoreOrderStatusID > 2 && ![7, 10].includes(CoreOrderStatusID)
/** Returns the amount that is still to be paid. */
export const dueOf = (order: CoreOrder) =>
  yuan(isPaid(order) ? 0 : cents(order.PaymentAmount) - cents(order.RealPayAmount))
/** The field is in the order itself or in its `CoreOrderDetail`. */
export const isCommented = (order: Pick<OrderListEntry, 'IsCommented' | 'CoreOrderDetail'>) =>
  (order.IsCommented ?? order.CoreOrderDetail.IsCommented) !== 0
