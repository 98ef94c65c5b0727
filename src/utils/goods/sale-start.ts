import { ref } from 'vue'
import { now } from '../../platform/clock'
import { $formatDateTimeS, parseDateTime } from '../dates'

/** Changes whenever `opensAt` must be evaluated again. */
const begun = ref(0)
/** Start of the next sale. */
let next = Infinity
let timer: ReturnType<typeof setTimeout> | undefined
/** ms. Timers stop while the phone sleeps, so the clock is checked every second. */
const longestTimer = 1000

/** Returns the start of a sale, or an empty text once it has begun. Templates and computed values update at that moment. */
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
