import type { CreatedOrder } from '../../api/orders/checkout'
import { getOrderDetail } from '../../api/orders/order'
import { dueOf } from '../../utils/orders/order-status'
import { useAdded } from '../use-added'

/** Finds an order whose reply was lost. `getOrders` returns the ids of the newest orders. */
export function useNewOrderSearch(getOrders: () => Promise<number[] | undefined>) {
  const added = useAdded(getOrders, id => id)
  return () => {
    const findOrder = added()
    return async (): Promise<CreatedOrder | false> => {
      // The service may still be creating the order: look again after two seconds.
      const CoreOrderID =
        (await findOrder()) || (await new Promise(resolve => setTimeout(resolve, 2000)).then(findOrder))
      if (!CoreOrderID) return false
      const { CoreOrderDetail } = (await getOrderDetail({ CoreOrderID })).Data
      return { CoreOrderID, PaymentAmount: dueOf(CoreOrderDetail) }
    }
  }
}
