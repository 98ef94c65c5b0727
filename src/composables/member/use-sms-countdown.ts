import { readonly, ref } from 'vue'
import { getStorage, removeStorage, setStorage } from '../../platform/storage'

/**
 * After an SMS code was asked for, the next one waits a minute, whichever screen asks: the end is stored, and the
 * countdown goes on when its screen has been left.
 */
const endEntry = 'endTimeStamp'
const minute = 60

/** Seconds until the next code; 60 while none is awaited. */
const second = ref(minute)
let timer: ReturnType<typeof setInterval> | undefined

/** Shows what is left of a running countdown. Otherwise one begins when an end is given, in milliseconds since the epoch. */
function runTimer(end = 0): void {
  let endTime = getStorage<number>(endEntry) ?? end
  const left = () => Math.round((endTime - Date.now()) / 1000)
  // A phone that slept has missed ticks, so each one looks at the clock.
  function show(): void {
    // It was set back meanwhile: the countdown goes on from what it showed.
    if (left() > second.value) endTime = Date.now() + (second.value - 1) * 1000
    if (left() <= 0) return resetTimer()
    setStorage(endEntry, endTime)
    second.value = Math.min(left(), minute - 1)
  }
  clearInterval(timer)
  // A sign-out takes the entry away, and with it the wait: the next member has asked for nothing yet.
  timer = setInterval(() => (getStorage(endEntry) ? show() : resetTimer()), 1000)
  show()
}

const startTimer = () => runTimer(Date.now() + minute * 1000)

function resetTimer(): void {
  clearInterval(timer)
  removeStorage(endEntry)
  second.value = minute
}

/** Resumes a countdown that another screen has begun. */
export function useSmsCountdown() {
  runTimer()
  return { second: readonly(second), startTimer, resetTimer }
}
