import { dialogs } from '../platform/dialogs'
import { usePresence } from '../platform/page-life'
import { refreshTop } from '../platform/pages'
import { quietly } from '../request'
import { state } from '../store'
import { Loading } from '../utils/dialog-helpers'

/**
 * Sends quick changes one after the other, for example in the cart. After the last one, `load` shows the service's data. A
 * change can replace `load` by `then`, which runs only if no change has failed.
 */
export function useTurns(load: () => Promise<unknown>, putBack = () => {}) {
  let turn: Promise<unknown> = Promise.resolve()
  /** Number of changes that the service has not answered yet. */
  let unanswered = 0
  let failures = 0
  /** The screen may differ from the service's data. */
  let isStale = false
  const isHere = usePresence()

  async function read(): Promise<void> {
    isStale = true
    await load()
    isStale = false
  }
  function change(send: () => Promise<unknown>, then: () => unknown = load): Promise<void> {
    unanswered++
    const owner = state.MemberID
    const done = turn.then(async () => {
      // Do not send this in the name of another member.
      if (state.MemberID !== owner) return
      try {
        await send()
      } catch (error) {
        failures++
        isStale = true
        if (unanswered === 1) putBack()
        throw error
      } finally {
        unanswered--
        // The screen on top may show the same cart.
        if (!unanswered && !isHere()) refreshTop()
      }
      if (!unanswered) await (isStale ? read : then)()
    })
    turn = done.catch(() => (unanswered ? undefined : quietly(read).catch(() => {})))
    return done
  }

  return {
    change,
    settled: () => turn,
    /** Waits for all changes, and returns true if they have succeeded. Call it before the checkout. */
    async mayGoOn(): Promise<boolean> {
      // A typed count may have opened a dialog, which the user must answer first.
      if (dialogs.modals.length) return false
      const before = failures
      await Loading(turn.then(() => (isStale ? read() : undefined)))
      return failures === before
    },
    isUnderWay: () => unanswered > 0
  }
}
