import type { Reply } from '../../api/action'
import { getCartGoodsList, type CartGoodsReply, type CartListItem } from '../../api/orders/cart'
import { quietly } from '../../request'
import { state } from '../../store'
import type { Known } from '../../utils/ask-until-known'
import { Toast } from '../../utils/dialog-helpers'
import { useOldSubmission } from '../use-old-submission'

const readCart = async () => (await getCartGoodsList()).Data?.GoodsList ?? []

/**
 * The way into the cart: one goods at a time, under a mask, and a word once it is there. Only who knows what lay in the
 * cart before can tell after a lost reply what has been added: call `lookIntoCart` when a choice begins.
 */
export function useAddToCart() {
  const { submit } = useOldSubmission([], { repeats: true })
  /** The cart before anything was sent, when it could be read in time. */
  let before: CartListItem[] | undefined
  let newest = 0

  async function lookIntoCart(): Promise<void> {
    const run = ++newest
    before = undefined
    if (!state.MemberID) return
    const lines = await quietly(readCart).catch(() => undefined)
    if (run === newest) before = lines
  }

  /** What has been added of these goods; false when nothing has. */
  async function findAdded(GoodsIDs: number[], known: CartListItem[]): Promise<Known<CartGoodsReply>> {
    const lines = await readCart()
    const countBefore = new Map(known.map(({ CartGoodsID, GoodsCount }) => [CartGoodsID, Number(GoodsCount)]))
    const added = lines.filter(
      ({ CartGoodsID, GoodsID, GoodsCount }) =>
        GoodsIDs.includes(Number(GoodsID)) && Number(GoodsCount) > (countBefore.get(CartGoodsID) ?? 0)
    )
    return (
      added.length > 0 && {
        CartGoodsIDList: added.map(({ CartGoodsID }) => CartGoodsID),
        CartGoodsSkuCount: lines.length
      }
    )
  }

  /**
   * Completes with the reply, or with nothing when none was added. What is ordered at once needs no word; with "buyNow" it
   * does not lie in the cart either, and may be sent again.
   */
  async function addToCart(
    GoodsIDs: (number | string)[],
    send: () => Promise<Reply<CartGoodsReply> | undefined>,
    purpose: 'keep' | 'order' | 'buyNow' = 'keep'
  ): Promise<Reply<CartGoodsReply> | undefined> {
    // The cart that is still being read may show this already.
    newest++
    const known = before
    const has =
      purpose === 'buyNow'
        ? () => Promise.resolve(false)
        : known && GoodsIDs.length
          ? () => findAdded(GoodsIDs.map(Number), known)
          : undefined
    const reply = await submit('处理中...', send, { has })
    if (reply) before = undefined
    if (reply && purpose === 'keep') Toast('添加成功', 1)
    return reply
  }
  return { addToCart, lookIntoCart }
}
