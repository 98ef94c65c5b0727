import type { Reply } from '../../api/action'
import type { CartGoodsReply } from '../../api/orders/cart'
import { Toast } from '../../utils/dialog-helpers'
import { useSubmission } from '../use-submission'

/** The way into the cart: one goods at a time, under a mask, and a word once it is there. */
export function useAddToCart() {
  const { submit } = useSubmission([], { repeats: true })

  /** Completes with the reply, or with nothing when none was added. What `isOrdered` at once needs no word. */
  return async (send: () => Promise<Reply<CartGoodsReply> | undefined>, isOrdered = false) => {
    const reply = await submit('处理中...', send)
    if (reply && !isOrdered) Toast('添加成功', 1)
    return reply
  }
}
