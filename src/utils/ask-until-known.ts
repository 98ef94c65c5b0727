import { TransportError } from '../platform/network'
import { quietly } from '../request'

/** What the service has of something: its record or `true`, or `false` when it has not. */
export type Known<Data> = Data | boolean

/** How often, and after how many ms, it is asked while the line is still down. */
const waits = [0, 1500, 4000]

/**
 * After a lost reply: asks the service what it has now. Gives nothing when it could not be reached, or does not answer
 * this question.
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
