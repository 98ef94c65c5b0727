import { showToast } from '../platform/dialogs'
import { takeFailure } from '../platform/failures'
import { TransportError } from '../platform/network'
import { quietly } from '../request'

/**
 * For what the service keeps and a person changes quickly, such as a cart: one change is sent after the other, and the
 * last one `load`s what the service has then. After a failure `putBack` shows what was there, and it is loaded anew: both
 * only when no further change waits, whose outcome will show.
 *
 * After a lost reply nobody knows what the service has, and without `putBack` any failure leaves something untrue on the
 * screen: it is read anew, before the person goes on from what he sees. A reading that the line has lost too comes again
 * by itself, and says by `renew` that it is there.
 */
export function useTurns(load: () => Promise<unknown>, putBack?: () => void) {
  let turn: Promise<unknown> = Promise.resolve()
  /** How many changes are still to reach the service. */
  let unsent = 0
  let failures = 0
  let isUnsure = false
  /** How often what was shown had to be read anew because it may not have been true. */
  let renewals = 0

  /** What the service has is shown. */
  function renew(): void {
    if (isUnsure) renewals++
    isUnsure = false
  }
  async function read(): Promise<void> {
    await load()
    renew()
  }

  function change(send: () => Promise<unknown>, then = load): Promise<void> {
    unsent++
    const done = turn.then(async () => {
      try {
        await send().finally(() => unsent--)
        if (!unsent) await (isUnsure ? read : then)()
      } catch (error) {
        failures++
        const isLost = error instanceof TransportError && error.mayHaveArrived
        // What has been put back is true, and a tap counts from it.
        isUnsure ||= isLost || !putBack
        if (!unsent) {
          putBack?.()
          if (isLost) {
            takeFailure()
            await quietly(read).then(
              () => showToast('网络不稳定，请核对后再操作'),
              () => showToast('未连接到服务器')
            )
          } else await quietly(read).catch(() => {})
        }
        throw error
      }
    })
    turn = done.catch(() => {})
    return done
  }

  return {
    change,
    renew,
    /** A change that counts from what is shown, such as one more of it. It falls away when that was not true. */
    step(send: () => Promise<unknown>, then = load): Promise<void> {
      const seen = renewals
      return change(async () => {
        if (isUnsure) await read()
        if (seen === renewals) await send()
      }, then)
    },
    /** Loads what the service has, for who comes back to it. */
    read,
    /** Completes when every change so far is through, and what the service has is known. False when one has failed. */
    async settled(): Promise<boolean> {
      const before = failures
      await turn
      if (isUnsure) await read()
      return failures === before
    },
    /** What the person has changed is still on its way. */
    isUnderWay: () => unsent > 0
  }
}
