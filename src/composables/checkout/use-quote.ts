import { ref, type Ref } from 'vue'
import type { Reply } from '../../api/action'
import { usePresence } from '../../platform/page-life'
import { Loading } from '../../utils/dialog-helpers'
import { newestOnly } from '../reading'

/**
 * The price of an order, as calculated by the service. `settle` requests it again after each change. Only the newest reply
 * counts. Before paying, `isSettled` waits for it.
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
  let beginning: Promise<void> | undefined
  function settle(): Promise<void> {
    if (beginning) return beginning
    const asked = (beginning = Promise.resolve().then(() => {
      beginning = undefined
      return load()
    }))
    newest = asked.then(
      () => true,
      () => false
    )
    return asked
  }

  /**
   * Waits under a mask until the price matches the last choice, and requests it again if that has failed. Returns false if
   * the user has left the screen. If the price cannot be loaded, it throws, so that he sees the reason.
   */
  async function isSettled(): Promise<boolean> {
    await Loading(newestSettled())
    return isHere()
  }
  async function newestSettled(): Promise<void> {
    let seen
    do {
      seen = newest
      if (!(await seen) && seen === newest) await settle()
    } while (seen !== newest)
  }

  return { quote, settle, isSettled }
}
