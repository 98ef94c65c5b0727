import { shallowRef } from 'vue'
import { isOnMobileData } from '../../platform/network'
import { getStorage, setStorage } from '../../platform/storage'

/** What would use the member's data plan waits until he agrees. `DataWarning` asks him while something is `waiting`. */
export function useDataConsent() {
  const waiting = shallowRef<() => void>()

  /** With `once` he is not asked when he has been before in this run of the app, wherever that was. */
  function withConsent(go: () => void, { once = false } = {}): void {
    if (!isOnMobileData() || !getStorage('NetworkHint') || (once && !getStorage('showNetworkHint'))) return go()
    setStorage('showNetworkHint', false)
    waiting.value = go
  }
  function agree(): void {
    const go = waiting.value
    waiting.value = undefined
    go?.()
  }
  return {
    waiting,
    withConsent,
    agree,
    refuse: () => {
      waiting.value = undefined
    }
  }
}
