import { ref } from 'vue'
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
    const message = pointsTip(parseInt(text), limits())
    if (message) Toast(message)
  }

  function lookUp(): void {
    isSet = false
  }
  function startWith(count: number): void {
    buyNumber.value = isSet && count ? policy.typed(String(buyNumber.value), limits()) : count
  }

  return { buyNumber, changeBuyNumber, setBuyNumber, lookUp, startWith }
}
