import type { Ref } from 'vue'
import { Toast } from '../../utils/dialog-helpers'
import { isAllSelected, type SkuRow } from '../../utils/goods/sku'

/**
 * Prevents an order before the chosen values lead to an item. `requireChoice` returns true if they do. Otherwise it tells the
 * user what is missing, and repeats the last request made through `ask` if that has failed.
 */
export function useRequiredChoice(rows: Ref<SkuRow[]>, isChosen: Ref<boolean>) {
  let lastRequest: { again: () => Promise<void>; isDone?: boolean } | undefined

  async function ask(read: () => Promise<void>): Promise<void> {
    const question: typeof lastRequest = (lastRequest = { again: () => ask(read) })
    await read().finally(() => {
      question.isDone = true
    })
  }

  function requireChoice(): boolean {
    if (isChosen.value) return true
    const isOpen = !isAllSelected(rows.value)
    Toast(isOpen ? '请选择商品属性' : '正在查询所选规格，请稍候')
    if (!isOpen && lastRequest?.isDone) void lastRequest.again()
    return false
  }

  return { ask, requireChoice }
}
