import { ref, type Ref } from 'vue'
import type { Reply } from '../../api/action'
import { usePresence } from '../../platform/page-life'
import { Loading } from '../../utils/dialog-helpers'
import { newestOnly } from '../newest-only'

/**
 * The price of an order, as calculated by the service. Call `updatePrice` after each change: only the newest reply counts.
 * Call `waitForPrice` before paying.
 */
export function useQuote<Quote>(ask: () => Promise<Reply<Quote>>, apply: (quote: Quote) => void = () => {}) {
  const isHere = usePresence()
  const quote = ref() as Ref<Quote | undefined>
  const load = newestOnly(ask, ({ Status, Data }: Reply<Quote>) => {
    if (Status !== 'Success') return
    quote.value = Data
    apply(Data)
  })
  let newest: Promise<boolean> = Promise.resolve(false)

  /** Requests the price. Simultaneous calls, such as after a return with another address, share one request. */
  let pending: Promise<void> | undefined
  function updatePrice(): Promise<void> {
    if (pending) return pending
    const request = (pending = Promise.resolve().then(() => {
      pending = undefined
      return load()
    }))
    newest = request.then(
      () => true,
      () => false
    )
    return request
  }

  /**
   * Waits under a mask until the price matches the last choice, and requests it again if that has failed. Returns false if
   * the user has left the screen. Throws if the price cannot be loaded; the user has then been told why.
   */
  async function waitForPrice(): Promise<boolean> {
    await Loading(untilCurrent())
    return isHere()
  }
  async function untilCurrent(): Promise<void> {
    let seen
    do {
      seen = newest
      if (!(await seen) && seen === newest) await updatePrice()
    } while (seen !== newest)
  }

  return { quote, updatePrice, waitForPrice }
}
