import { ref } from 'vue'
import { now } from '../platform/clock'
import { onShow, onUnload } from '../platform/page-life'

/** Parts below 10 are texts with a leading zero. */
export interface CountdownParts {
  day: string | number
  hour: string | number
  min: string | number
  seconds: string | number
}

export function formatSecondstoDay(seconds: number): CountdownParts {
  const whole = Math.max(0, Math.trunc(seconds) || 0)
  const two = (value: number) => (value < 10 ? `0${value}` : value)
  return {
    day: two(Math.floor(whole / 86400)),
    hour: two(Math.floor(whole / 3600) % 24),
    min: two(Math.floor(whole / 60) % 60),
    seconds: two(whole % 60)
  }
}

/**
 * Counts down to a point in time. Reads the clock at each tick, because timers stop while the phone sleeps. `onEnd` is not
 * called if the time has already passed at the start.
 */
export function useCountdown() {
  const left = ref<CountdownParts>()
  let timer: ReturnType<typeof setTimeout> | undefined
  let endsAt = 0
  let whenEnded: (() => void) | undefined

  function tick(): void {
    clearTimeout(timer)
    const rest = endsAt - now()
    if (rest > 0) {
      left.value = formatSecondstoDay(Math.ceil(rest / 1000))
      timer = setTimeout(tick, rest % 1000 || 1000)
    } else if (left.value) {
      left.value = undefined
      whenEnded?.()
    }
  }

  function start(end: Date | number, onEnd?: () => void): void {
    stop()
    endsAt = Number(end)
    whenEnded = onEnd
    tick()
  }
  function stop(): void {
    clearTimeout(timer)
    left.value = undefined
  }

  onShow(() => {
    if (left.value) tick()
  })
  onUnload(stop)
  return { /** undefined while no countdown is running */ left, start, stop }
}
