import { state } from '../../store'
import { retrying } from '../../platform/retry'

/** The messaging connection, for the start: it is fetched only once there is a member who has one. */
type Line = typeof import('./xmpp')

async function withLine(act: (line: Line) => void): Promise<void> {
  if (!state.ImUser) return
  let line: Line
  try {
    line = await import('./xmpp')
  } catch {
    return again.later()
  }
  again.reset()
  act(line)
}
const again = retrying(connectLine)

/** Connects the member, unless he is connected or on his way. */
export function connectLine(): void {
  void withLine(line => line.connectWs())
}

/** The line may have changed: asks the connection whether it still stands. */
export function keepLine(): void {
  void withLine(line => line.keepWs())
}
