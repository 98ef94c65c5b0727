import { ref, watch, type Ref } from 'vue'
import { getStorage, setStorage } from '../../platform/storage'
import { state } from '../../store'

/** Signing out removes it. */
const keptEntry = 'lastShown'
interface Kept {
  MemberID: number
  values: Record<string, unknown>
}

function readKept(): Kept['values'] {
  const kept = getStorage<Kept>(keptEntry)
  return kept?.MemberID === (state.MemberID || 0) ? kept.values : {}
}

/** State that the home tab shows again at the next start of the app, until its replies arrive. Replace the value to change it. */
export function useKept<T>(name: string, initial: T): Ref<T> {
  const value = ref(readKept()[name] ?? initial) as Ref<T>
  watch(value, now => setStorage(keptEntry, { MemberID: state.MemberID || 0, values: { ...readKept(), [name]: now } }))
  return value
}
