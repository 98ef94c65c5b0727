import { shallowRef } from 'vue'
import { isOnMobileData } from '../../platform/network'
import { getStorage, setStorage } from '../../platform/storage'

/** Asks before playing over mobile data. `DataWarning` is shown while `waiting` is set. */
export function useDataConsent() {
  const waiting = shallowRef<() => void>()

  /** Calls `go` when the user has agreed. With `once`, it does not ask again until the next start of the app. */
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
