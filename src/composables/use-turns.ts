import { RefusedError } from '../request'

/**
 * For what the service keeps and a person changes quickly, such as a cart: one change is sent after the other, and the
 * last one `load`s what the service has then. After a failure `putBack` shows what was there, and a refusal loads anew:
 * both only when no further change waits, whose outcome will show.
 */
export function useTurns(load: () => Promise<unknown>, putBack: () => void = () => {}) {
  let turn: Promise<unknown> = Promise.resolve()
  let waiting = 0
  return {
    /** Completes when every change so far is through. */
    settled: () => turn,
    /** A change waits behind the one under way. */
    hasMore: () => waiting > 1,
    change(send: () => Promise<unknown>, then = load): Promise<void> {
      waiting++
      const done = turn.then(async () => {
        try {
          await send()
          if (waiting === 1) await then()
        } catch (error) {
          if (waiting === 1) {
            putBack()
            if (error instanceof RefusedError) await load()
          }
          throw error
        } finally {
          waiting--
        }
      })
      turn = done.catch(() => {})
      return done
    }
  }
}
