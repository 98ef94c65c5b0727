import { ref } from 'vue'
import { dropTap } from '../../platform/taps'
import { Toast } from '../../utils/dialog-helpers'
import { pointsTip, type QuantityLimits, type QuantityPolicy } from '../../utils/goods/quantity'

/**
 * The count in a popup: `changeBuyNumber` handles "+" (1) and "-" (-1), `setBuyNumber` typed text. Call `lookUp` before
 * another item is loaded, and `startWith` afterwards: a count that the user has set in between is kept, within the limits.
 */
export function useQuantity(policy: QuantityPolicy, limits: () => QuantityLimits) {
  const buyNumber = ref(1)
  let isChangedByUser = false

  function changeBuyNumber(direction: 1 | -1): void {
    isChangedByUser = true
    const { count, message } = policy[direction === 1 ? 'plus' : 'minus'](buyNumber.value, limits())
    buyNumber.value = count
    if (message) Toast(message)
  }

  function setBuyNumber(text: string): void {
    isChangedByUser = true
    buyNumber.value = policy.typed(text, limits())
    const typed = parseInt(text)
    const { min, step } = limits()
    const raised = typed < min ? `最少购买${min}件` : `每次只能加减${step}件`
    const message = pointsTip(typed, limits()) ?? (typed < buyNumber.value ? raised : undefined)
    if (!message) return
    Toast(message)
    // The tap that ended the typing may be on "buy". Ignore it, because the count is not the typed one.
    dropTap()
  }

  function lookUp(): void {
    isChangedByUser = false
  }
  function startWith(count: number): void {
    buyNumber.value = isChangedByUser && count ? policy.typed(String(buyNumber.value), limits()) : count
  }

  return { buyNumber, changeBuyNumber, setBuyNumber, lookUp, startWith }
}
