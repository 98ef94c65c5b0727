import type { CreatedOrder } from '../../api/orders/checkout'
import { getOrderDetail } from '../../api/orders/order'
import { dueOf } from '../../utils/shop/order-status'
import { keepFresh } from '../../platform/page-life'
import { quietly } from '../../request'
import { newestOnly } from '../reading'
import type { Question } from '../use-submission'

/**
 * The question by which an order whose reply was lost is found. The orders that stand there before are read ahead: an
 * order neither waits for them nor fails with them. `getOrders` gives the numbers of the newest ones.
 */
export function useNewOrder(getOrders: () => Promise<number[] | undefined>): Question<unknown, CreatedOrder> {
  /** Those that stand there now; absent until that is known. */
  let standing: number[] | undefined
  let before: number[] | undefined
  const read = newestOnly(getOrders, orders => {
    standing = orders ?? []
  })
  keepFresh(() => {
    standing = undefined
    void quietly(read)
  })

  return {
    look: async () => {
      before = standing
    },
    async find() {
      const known = before
      if (!known) throw new Error('nobody knows which order is new')
      const look = async () => {
        standing = (await getOrders()) ?? []
        return standing.find(id => !known.includes(id))
      }
      // The service may still be at work on it.
      const CoreOrderID = (await look()) ?? (await new Promise(resolve => setTimeout(resolve, 2000)).then(look))
      if (!CoreOrderID) return false
      const { CoreOrderDetail } = (await getOrderDetail({ CoreOrderID })).Data
      return { CoreOrderID, PaymentAmount: dueOf(CoreOrderDetail) }
    }
  }
}
