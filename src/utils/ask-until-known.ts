import { TransportError } from '../platform/network'
import { quietly } from '../request'

/** The record that the service has found, or just `true`; `false` if there is none. */
export type Known<Data> = Data | boolean

/** ms before each attempt. */
const waits = [0, 1500, 4000]

/**
 * Asks the service for the current state after a lost reply, and tries again after a network error. Returns nothing if the
 * service cannot be reached or refuses the question. A refusal calls `unanswered`.
 */
export async function askUntilKnown<Result>(
  ask: () => Promise<Result>,
  unanswered: () => void = () => {}
): Promise<Result | undefined> {
  for (const wait of waits) {
    await new Promise(resolve => setTimeout(resolve, wait))
    try {
      return await quietly(ask)
    } catch (error) {
      if (error instanceof TransportError) continue
      unanswered()
      return undefined
    }
  }
  return undefined
}
