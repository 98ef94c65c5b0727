import type { Reply } from '../../api/action'
import type { CartBatch, CartGoodsReply, CartGoodsRequest } from '../../api/orders/cart'
import { Alert, Toast } from '../../utils/dialog-helpers'
import { useSubmission } from '../use-submission'

/** Adds items to the cart, with a mask and a toast. */
export function useAddToCart() {
  const { submit } = useSubmission({
    repeats: true,
    lost: () => Alert('网络中断，没有收到结果。商品可能已经加入购物车，请先查看购物车。')
  })

  /** Returns the reply, or nothing if the item was not added. `isOrdered`: the checkout opens next, so there is no toast. */
  async function addToCart<Form extends CartGoodsRequest | CartBatch>(
    form: Form,
    send: (form: Form) => Promise<Reply<CartGoodsReply> | undefined>,
    isOrdered = false
  ): Promise<Reply<CartGoodsReply> | undefined> {
    // An item that is ordered at once does not appear in the cart, so it can safely be sent again after a lost reply.
    const isUnseen = 'BuyNow' in form && form.BuyNow
    const reply = await submit('处理中...', form, send, { find: isUnseen ? async () => false : undefined })
    if (reply && !isOrdered) Toast('添加成功', 1)
    return reply
  }
  return { addToCart }
}
