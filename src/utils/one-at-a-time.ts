/** What one tap begins. Further taps while it goes on, as on a slow line, begin nothing. */
export function oneAtATime(act: () => Promise<void>): () => Promise<void> {
  let isUnderWay = false
  return async () => {
    if (isUnderWay) return
    isUnderWay = true
    try {
      await act()
    } finally {
      isUnderWay = false
    }
  }
}
