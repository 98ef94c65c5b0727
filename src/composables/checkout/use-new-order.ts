import type { CreatedOrder } from '../../api/orders/checkout'
import { getOrderDetail } from '../../api/orders/order'
import { dueOf } from '../../utils/shop/order-status'
import { useAdded } from '../use-added'

/** The question by which an order whose reply was lost is found. `getOrders` gives the numbers of the newest ones. */
export function useNewOrder(getOrders: () => Promise<number[] | undefined>) {
  const added = useAdded(getOrders, id => id)
  return () => {
    const look = added()
    return async (): Promise<CreatedOrder | false> => {
      // The service may still be at work on it.
      const CoreOrderID = (await look()) || (await new Promise(resolve => setTimeout(resolve, 2000)).then(look))
      if (!CoreOrderID) return false
      const { CoreOrderDetail } = (await getOrderDetail({ CoreOrderID })).Data
      return { CoreOrderID, PaymentAmount: dueOf(CoreOrderDetail) }
    }
  }
}
