import { state } from '../../store'
import { retrying } from '../../platform/retry'

/** The messaging connection, loaded here only for members who have a messaging account. */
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

/** Connects the member, unless he is connected or connecting. */
export function connectLine(): void {
  void withLine(line => line.connectWs())
}

/** Checks the messaging connection. Call it when the network may have changed. */
export function keepLine(): void {
  void withLine(line => line.keepWs())
}
