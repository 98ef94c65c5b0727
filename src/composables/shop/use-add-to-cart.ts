import type { Reply } from '../../api/action'
import type { CartBatch, CartGoodsReply, CartGoodsRequest } from '../../api/orders/cart'
import { Alert, Toast } from '../../utils/dialog-helpers'
import { useSubmission } from '../use-submission'

/** The way into the cart: one goods at a time, under a mask, and a word once it is there. */
export function useAddToCart() {
  const { submit } = useSubmission({
    repeats: true,
    lost: () => Alert('网络中断，没有收到结果。商品可能已经加入购物车，请先查看购物车。')
  })

  /** Completes with the reply, or with nothing when none was added. What is ordered at once needs no word. */
  async function addToCart<Form extends CartGoodsRequest | CartBatch>(
    form: Form,
    send: (form: Form) => Promise<Reply<CartGoodsReply> | undefined>,
    isOrdered = false
  ): Promise<Reply<CartGoodsReply> | undefined> {
    // Nobody sees the line of an order at once: it may go out again.
    const isUnseen = 'BuyNow' in form && form.BuyNow
    const reply = await submit('处理中...', form, send, { find: isUnseen ? async () => false : undefined })
    if (reply && !isOrdered) Toast('添加成功', 1)
    return reply
  }
  return { addToCart }
}
