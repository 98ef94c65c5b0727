import type { Reply } from '../../api/action'
import {
  getCartGoodsList,
  type CartBatch,
  type CartGoodsReply,
  type CartGoodsRequest,
  type CartListItem
} from '../../api/orders/cart'
import { quietly } from '../../request'
import { state } from '../../store'
import { Toast } from '../../utils/dialog-helpers'
import { textOf } from '../../utils/forms'
import { useSubmission, type Question } from '../use-submission'

const readCart = async () => (await getCartGoodsList()).Data?.GoodsList ?? []

/** Which lines of the cart's list a request makes or raises. A package is none of them. */
function linesOf(form: CartGoodsRequest | CartBatch): number[] {
  if ('CartGoods' in form) return form.CartGoods.map(({ GoodsID }) => GoodsID)
  return form.SourceName === 'Package' ? [] : [Number(form.GoodsID)]
}

/**
 * The way into the cart: one goods at a time, under a mask, and a word once it is there. What lies in the cart before is
 * read when a choice begins, by `lookIntoCart`, so that nobody waits for it after his tap.
 */
export function useAddToCart() {
  const { submit } = useSubmission({ repeats: true })
  /** The counts in the cart before each request went out. */
  const countsBefore = new Map<string, Map<number, number>>()

  let ahead: Promise<CartListItem[]> | undefined
  function lookIntoCart(): void {
    ahead = state.MemberID ? quietly(readCart) : undefined
    ahead?.catch(() => {})
  }

  function questionOf(form: CartGoodsRequest | CartBatch): Question<unknown, CartGoodsReply> | undefined {
    // What is ordered at once does not lie in the cart: it may be sent again.
    if ('BuyNow' in form && form.BuyNow) return { find: () => Promise.resolve(false) }
    const GoodsIDs = linesOf(form)
    if (!GoodsIDs.length) return undefined
    const written = textOf(form)
    return {
      async look() {
        countsBefore.delete(written)
        const reading = ahead ?? readCart()
        ahead = undefined
        const lines = await reading
        countsBefore.set(
          written,
          new Map(lines.map(({ CartGoodsID, GoodsCount }) => [CartGoodsID, Number(GoodsCount)]))
        )
      },
      async find() {
        const before = countsBefore.get(written)
        if (!before) throw new Error('nobody knows what lay in the cart')
        const lines = await readCart()
        const added = lines.filter(
          ({ CartGoodsID, GoodsID, GoodsCount }) =>
            GoodsIDs.includes(Number(GoodsID)) && Number(GoodsCount) > (before.get(CartGoodsID) ?? 0)
        )
        return (
          added.length > 0 && {
            CartGoodsIDList: added.map(({ CartGoodsID }) => CartGoodsID),
            CartGoodsSkuCount: lines.length
          }
        )
      }
    }
  }

  /** Completes with the reply, or with nothing when none was added. What is ordered at once needs no word. */
  async function addToCart<Form extends CartGoodsRequest | CartBatch>(
    form: Form,
    send: (form: Form) => Promise<Reply<CartGoodsReply> | undefined>,
    isOrdered = false
  ): Promise<Reply<CartGoodsReply> | undefined> {
    const reply = await submit('处理中...', form, send, questionOf(form))
    if (reply && !isOrdered) Toast('添加成功', 1)
    return reply
  }
  return { addToCart, lookIntoCart }
}
