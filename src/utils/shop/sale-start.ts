import { ref } from 'vue'
import { now } from '../../platform/clock'
import { $formatDateTimeS, parseDateTime } from '../dates'

/** Grows as long as somebody waits for a sale. */
const begun = ref(0)
/** The first that will begin. */
let next = Infinity
let timer: ReturnType<typeof setTimeout> | undefined
/** A timer stands still while the phone sleeps, so the clock is looked at again and again. */
const longestTimer = 1000

/** When a sale begins that has not begun yet; else empty. What shows it is drawn anew at that moment. */
export function opensAt(OpenSaleTime: string | undefined): string {
  void begun.value
  const time = parseDateTime(OpenSaleTime ?? '').getTime()
  const wait = time - now()
  if (!(wait > 0)) return ''
  if (time < next) {
    next = time
    clearTimeout(timer)
    timer = setTimeout(
      () => {
        next = Infinity
        begun.value++
      },
      Math.min(wait, longestTimer)
    )
  }
  return $formatDateTimeS(time)
}
