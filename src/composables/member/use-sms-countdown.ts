import { readonly, ref } from 'vue'
import { getStorage, removeStorage, setStorage } from '../../platform/storage'

// The next SMS code can be requested a minute after the last one, whichever screen asks, or after `resetTimer`. The end
// of the minute is stored, so that the countdown continues after a restart.

const endEntry = 'endTimeStamp'
const minute = 60

/** Seconds until the next code can be requested; 60 if no countdown is running. */
const second = ref(minute)
let timer: ReturnType<typeof setInterval> | undefined

/** Continues a stored countdown, or starts one that ends at `end`, in milliseconds since the epoch. */
function runTimer(end = 0): void {
  let endTime = getStorage<number>(endEntry) ?? end
  const left = () => Math.round((endTime - Date.now()) / 1000)
  // Reads the clock, because timers stop while the phone sleeps.
  function show(): void {
    // The phone's clock was set back: continue from the displayed seconds.
    if (left() > second.value) endTime = Date.now() + (second.value - 1) * 1000
    if (left() <= 0) return resetTimer()
    setStorage(endEntry, endTime)
    second.value = Math.min(left(), minute - 1)
  }
  clearInterval(timer)
  // Signing out removes the entry, and so ends the countdown: it does not apply to the next member.
  timer = setInterval(() => (getStorage(endEntry) ? show() : resetTimer()), 1000)
  show()
}

const startTimer = () => runTimer(Date.now() + minute * 1000)

function resetTimer(): void {
  clearInterval(timer)
  removeStorage(endEntry)
  second.value = minute
}

/** Continues a countdown that was started on another screen. */
export function useSmsCountdown() {
  runTimer()
  return { second: readonly(second), startTimer, resetTimer }
}
