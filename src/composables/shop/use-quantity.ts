import { ref } from 'vue'
import { dropTap } from '../../platform/taps'
import { Toast } from '../../utils/dialog-helpers'
import { pointsTip, type QuantityLimits, type QuantityPolicy } from '../../utils/shop/quantity'

/**
 * The count of a popup: `changeBuyNumber` is its "+" (1) and "-" (-1), `setBuyNumber` takes a typed text. While another
 * variety is looked up, from `lookUp` to `startWith`, he may set it already: then it stays, as far as that one allows.
 */
export function useQuantity(policy: QuantityPolicy, limits: () => QuantityLimits) {
  const buyNumber = ref(1)
  let isSet = false

  function changeBuyNumber(direction: 1 | -1): void {
    isSet = true
    const { count, message } = policy[direction === 1 ? 'plus' : 'minus'](buyNumber.value, limits())
    buyNumber.value = count
    if (message) Toast(message)
  }

  function setBuyNumber(text: string): void {
    isSet = true
    buyNumber.value = policy.typed(text, limits())
    const typed = parseInt(text)
    const { min, step } = limits()
    const raised = typed < min ? `最少购买${min}件` : `每次须增减${step}件`
    const message = pointsTip(typed, limits()) ?? (typed < buyNumber.value ? raised : undefined)
    if (!message) return
    Toast(message)
    // The tap that ends his typing may be one on "buy": it was for what he had typed.
    dropTap()
  }

  function lookUp(): void {
    isSet = false
  }
  function startWith(count: number): void {
    buyNumber.value = isSet && count ? policy.typed(String(buyNumber.value), limits()) : count
  }

  return { buyNumber, changeBuyNumber, setBuyNumber, lookUp, startWith }
}
