/** Ignores further calls while `act` is running. For buttons on a slow network. */
export function oneAtATime(act: () => Promise<void>): () => Promise<void> {
  let isRunning = false
  return async () => {
    if (isRunning) return
    isRunning = true
    try {
      await act()
    } finally {
      isRunning = false
    }
  }
}
