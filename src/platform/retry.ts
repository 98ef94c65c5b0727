const longestDelay = 30000

/** Tries again what has failed: soon at first, then ever later, up to half a minute. */
export function retrying(run: () => void, firstDelay = 500) {
  let delay = firstDelay
  let timer: ReturnType<typeof setTimeout> | undefined
  const stop = () => {
    clearTimeout(timer)
    timer = undefined
  }
  return {
    /** What has failed together is tried again together. */
    later() {
      if (timer !== undefined) return
      timer = setTimeout(() => {
        timer = undefined
        run()
      }, delay)
      delay = Math.min(delay * 2, longestDelay)
    },
    stop,
    /** It has succeeded for good: the next failure is a new one. */
    reset() {
      delay = firstDelay
    }
  }
}
