const longestDelay = 30000

/**
 * Calls `run` after a pause, which about doubles with each failure, up to 30 seconds. The random part prevents that all phones
 * connect at the same moment after a restart of the service.
 */
export function retrying(run: () => void, firstDelay = 500) {
  let delay = firstDelay
  let timer: ReturnType<typeof setTimeout> | undefined
  const stop = () => {
    clearTimeout(timer)
    timer = undefined
  }
  return {
    /** Schedules the next call, unless one is scheduled already. */
    later() {
      if (timer !== undefined) return
      timer = setTimeout(() => {
        timer = undefined
        run()
      }, delay)
      delay = Math.min(delay * (1.5 + Math.random()), longestDelay)
    },
    stop,
    /** Call this after a success: the next pause is the shortest again. */
    reset() {
      delay = firstDelay
    }
  }
}
