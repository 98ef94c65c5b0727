import { ref, type Ref } from 'vue'
import type { Reply } from '../../api/action'
import { usePresence } from '../../platform/page-life'
import { Loading } from '../../utils/dialog-helpers'
import { newestOnly } from '../reading'

/**
 * What the service asks for an order. Each change of the person's asks anew; only the newest answer counts, and
 * whoever pays waits for it.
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

  /** What changes at once, such as the address and the screen that is seen again, is priced at once. */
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
   * Whether the amounts shown are those of the last choice, and the person is still here to pay them. When they could not
   * be had, they are asked for once more. He waits behind a mask, and so hears why he cannot go on.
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
