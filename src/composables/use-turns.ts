import { dialogs, showToast } from '../platform/dialogs'
import { TransportError } from '../platform/network'
import { usePresence } from '../platform/page-life'
import { refreshTop } from '../platform/pages'
import { quietly } from '../request'
import { state } from '../store'
import { Loading } from '../utils/dialog-helpers'

/** How many ms a person waits at most before he hears why he cannot go on. */
const patience = 12000

const isLost = (error: unknown) => error instanceof TransportError && error.mayHaveArrived

/**
 * For what the service keeps and a person changes quickly, such as a cart: one change is sent after the other, and the
 * last one `load`s what the service has then. After a failure `putBack` shows what was there, and it is loaded anew: both
 * only when no further change waits, whose outcome will show.
 *
 * After a lost reply nobody knows what the service has, and without `putBack` any failure leaves something untrue on the
 * screen: it is read anew, and after a lost line the person sees it before he goes on. A reading that the line has lost
 * too comes again by itself, and says by `renew` that it is there.
 */
export function useTurns(load: () => Promise<unknown>, putBack?: () => void) {
  let turn: Promise<unknown> = Promise.resolve()
  /** How many changes are still to reach the service. */
  let unsent = 0
  let failures = 0
  /** The failure since which what is shown may not be true. */
  let doubt: unknown
  /** How often it has been read anew after a lost line. What was refused has said so itself. */
  let renewals = 0
  const isHere = usePresence()

  /** What the service has is shown. */
  function renew(): void {
    if (doubt instanceof TransportError) {
      renewals++
      showToast('网络不稳定，请核对后再操作')
    }
    doubt = undefined
  }
  async function read(): Promise<void> {
    await load()
    renew()
  }

  function change(send: () => Promise<unknown>, then = load): Promise<void> {
    unsent++
    const owner = state.MemberID
    const done = turn.then(async () => {
      // What was meant for the cart of one member is not for that of the next.
      if (state.MemberID !== owner) return
      try {
        await send().finally(() => {
          unsent--
          // He has gone on, and may look at the same cart elsewhere already.
          if (!unsent && !isHere()) refreshTop()
        })
        if (!unsent) await (doubt ? read : then)()
      } catch (error) {
        failures++
        // What has been put back is true, and a tap counts from it.
        if (isLost(error) || !putBack) doubt = error
        if (!unsent) putBack?.()
        throw error
      }
    })
    // Who waits for this change hears of its failure at once. The next one comes after what the service has.
    turn = done.catch(() => (unsent ? undefined : quietly(read).catch(() => {})))
    return done
  }

  /** Completes when every change so far is through, and what the service has is known. */
  async function settled(): Promise<void> {
    await turn
    if (doubt) await read()
  }

  return {
    change,
    renew,
    /** A change that counts from what is shown, such as one more of it. It falls away when that was not true. */
    step(send: () => Promise<unknown>, then = load): Promise<void> {
      const seen = renewals
      return change(async () => {
        if (!doubt && seen === renewals) await send()
      }, then)
    },
    settled,
    /** For who goes on from what he sees: whether that is what the service has, with all his changes. He hears why not. */
    async mayGoOn(): Promise<boolean> {
      // A count that he has typed may have brought a question, which comes first.
      if (dialogs.modals.length) return false
      const before = failures + renewals
      const tooLong = new Promise<false>(resolve => setTimeout(() => resolve(false), patience))
      const isThrough = await Loading(Promise.race([settled().then(() => true), tooLong]))
      if (!isThrough) showToast('网络不稳定，请稍后再试')
      return isThrough && failures + renewals === before
    },
    /** What the person has changed is still on its way. */
    isUnderWay: () => unsent > 0
  }
}
