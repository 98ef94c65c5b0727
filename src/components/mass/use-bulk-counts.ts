import type { BulkCartLine, BulkLeaf } from '../../api/orders/mass'
import { dropTap } from '../../platform/taps'
import { Toast, ask } from '../../utils/dialog-helpers'
import { countOf, emptyLine, isBelowMinimum, refusalOf, selectedOf } from './lines'

/**
 * Changes the counts of bulk goods, and calls `send` after each change. If a change takes a line below its minimum, the
 * user is first asked whether to remove the line. Without `send`, the caller checks the minimum.
 */
export function useBulkCounts(
  send: ((line: BulkCartLine) => Promise<unknown>) | undefined,
  colour: string,
  CalculateTypeID = 2
) {
  function recount(line: BulkCartLine): void {
    if (line.IsCombine) line.GoodsCount = countOf(line)
    line.Selected = selectedOf(line, CalculateTypeID)
  }

  async function change(line: BulkCartLine, leaf: BulkLeaf, before: number, isMore = false): Promise<void> {
    if (send && !isMore && isBelowMinimum(line)) {
      if (await ask(`促品数量低于起购数 ${line.MinBuyCount} 件， 将被删除?`, '删除', colour)) emptyLine(line)
      else leaf.GoodsCount = before
    }
    recount(line)
    await send?.(line)
  }

  /** Raises the count of a single item to its minimum. Parts of a combined item share one, which is checked later. */
  const raised = (line: BulkCartLine, count: number) =>
    count > 0 && !line.IsCombine && count < line.MinBuyCount ? line.MinBuyCount : Math.max(0, count)

  return {
    step(line: BulkCartLine, leaf: BulkLeaf, direction: 1 | -1): void {
      const before = leaf.GoodsCount || 0
      leaf.GoodsCount = direction === 1 ? raised(line, before + 1) : Math.max(0, before - 1)
      const refusal = direction === 1 ? refusalOf(leaf) : undefined
      if (refusal) Toast(refusal)
      // Keep the count of a sold-out item: 0 would remove it from the cart.
      if (direction === 1) leaf.GoodsCount = Math.min(leaf.GoodsCount, leaf.StockCount || before)
      if (leaf.GoodsCount !== before) void change(line, leaf, before, direction === 1)
    },
    /** Updates the line's totals while a count is being typed. */
    typing(line: BulkCartLine, leaf: BulkLeaf, text: string): void {
      const before = leaf.GoodsCount
      leaf.GoodsCount = parseInt(text) || 0
      recount(line)
      leaf.GoodsCount = before
    },
    typed(line: BulkCartLine, leaf: BulkLeaf, text: string): void {
      const before = leaf.GoodsCount || 0
      const wanted = parseInt(text) || 0
      leaf.GoodsCount = raised(line, wanted)
      if (leaf.GoodsCount > wanted) {
        Toast(`最少购买${line.MinBuyCount}件`)
        // The tap that ended the typing may be on "确定". Ignore it, because the count is not the typed one.
        dropTap()
      }
      const refusal = leaf.GoodsCount ? refusalOf(leaf) : undefined
      if (refusal) {
        Toast(refusal)
        leaf.GoodsCount = before
      }
      if (leaf.GoodsCount === before) recount(line)
      else void change(line, leaf, before)
    },
    /** Removes a line if the user confirms. */
    async remove(line: BulkCartLine, place: '商品明细' | '购物车'): Promise<void> {
      if (!(await ask(`确定将该${line.IsCombine ? '拼购' : ''}商品从${place}中删除吗？`, '删除', colour))) return
      emptyLine(line)
      recount(line)
      await send?.(line)
    }
  }
}
export type BulkCounts = ReturnType<typeof useBulkCounts>
