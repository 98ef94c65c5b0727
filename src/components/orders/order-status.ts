import type { CoreOrder } from '../../api/order'

/** One that is paid in part waits for the rest, so it counts as one to be paid. */
export const orderStatus = ({ CoreOrderStatusID }: Pick<CoreOrder, 'CoreOrderStatusID'>) => (Number(CoreOrderStatusID) === 10 ? 2 : Number(CoreOrderStatusID))
export const isPaid = (order: CoreOrder) => orderStatus(order) > 2 && orderStatus(order) !== 7
