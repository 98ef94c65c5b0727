import { dialogs } from '../platform/dialogs'
import { usePresence } from '../platform/page-life'
import { refreshTop } from '../platform/pages'
import { quietly } from '../request'
import { state } from '../store'
import { Loading } from '../utils/dialog-helpers'

/**
 * For what the service keeps and a person changes quickly, such as a cart: one change is sent after the other, and after
 * the last one, as after a failure, the screen shows by `load` what the service has then.
 */
export function useTurns(load: () => Promise<unknown>, putBack = () => {}) {
  let turn: Promise<unknown> = Promise.resolve()
  /** How many changes are still to reach the service. */
  let unsent = 0
  let failures = 0
  /** What is shown may not be what the service has. */
  let isStale = false
  const isHere = usePresence()

  async function read(): Promise<void> {
    isStale = true
    await load()
    isStale = false
  }
  function change(send: () => Promise<unknown>, then: () => unknown = load): Promise<void> {
    unsent++
    const owner = state.MemberID
    const done = turn.then(async () => {
      // What was meant for the cart of one member is not for that of the next.
      if (state.MemberID !== owner) return
      try {
        await send()
      } catch (error) {
        failures++
        isStale = true
        if (unsent === 1) putBack()
        throw error
      } finally {
        unsent--
        // He has gone on, and may look at the same cart elsewhere already.
        if (!unsent && !isHere()) refreshTop()
      }
      if (!unsent) await (isStale ? read : then)()
    })
    turn = done.catch(() => (unsent ? undefined : quietly(read).catch(() => {})))
    return done
  }

  return {
    change,
    settled: () => turn,
    /** For who goes on from what he sees: whether all his changes are through. */
    async mayGoOn(): Promise<boolean> {
      // A count that he has typed may have brought a question, which comes first.
      if (dialogs.modals.length) return false
      const before = failures
      await Loading(turn.then(() => (isStale ? read() : undefined)))
      return failures === before
    },
    isUnderWay: () => unsent > 0
  }
}
