import { ref } from 'vue'
import { Toast } from '../../utils/dialog-helpers'
import { pointsTip, type QuantityLimits, type QuantityPolicy } from '../../utils/shop/quantity'

/** The count of a popup: `changeBuyNumber` is its "+" (1) and "-" (-1), `setBuyNumber` takes a typed text. */
export function useQuantity(policy: QuantityPolicy, limits: () => QuantityLimits) {
  const buyNumber = ref(1)

  function changeBuyNumber(direction: 1 | -1): void {
    const { count, message } = policy[direction === 1 ? 'plus' : 'minus'](buyNumber.value, limits())
    buyNumber.value = count
    if (message) Toast(message)
  }

  function setBuyNumber(text: string): void {
    buyNumber.value = policy.typed(text, limits())
    const message = pointsTip(parseInt(text), limits())
    if (message) Toast(message)
  }

  return { buyNumber, changeBuyNumber, setBuyNumber }
}
