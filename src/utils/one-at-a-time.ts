/** Ignores further calls while `act` is running. For buttons on a slow network. */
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
