import type { Ref } from 'vue'
import { Toast } from '../../utils/dialog-helpers'
import { isAllSelected, type SkuRow } from '../../utils/shop/sku'

/**
 * Lets nobody order before the rows lead to a goods. What they hang on is read through `ask`; `requireChoice` is true when
 * they do. If not, he is told, and a question that got no answer is asked again.
 */
export function useRequiredChoice(rows: Ref<SkuRow[]>, isChosen: Ref<boolean>) {
  let asked: { again: () => Promise<void>; isOver?: boolean } | undefined

  async function ask(read: () => Promise<void>): Promise<void> {
    const question: typeof asked = (asked = { again: () => ask(read) })
    await read().finally(() => {
      question.isOver = true
    })
  }

  function requireChoice(): boolean {
    if (isChosen.value) return true
    const isOpen = !isAllSelected(rows.value)
    Toast(isOpen ? '请选择商品属性' : '正在查询所选规格，请稍候')
    if (!isOpen && asked?.isOver) void asked.again()
    return false
  }

  return { ask, requireChoice }
}
