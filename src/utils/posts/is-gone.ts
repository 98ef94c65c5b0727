import { takeFailure } from '../../platform/failures'
import { RefusedError } from '../../request'

/** After a lost reply to its removal: whether the service no longer has a record. It then refuses to show it, or shows nothing. */
export async function isGone(read: () => Promise<unknown>): Promise<boolean> {
  try {
    return !(await read())
  } catch (error) {
    if (!(error instanceof RefusedError)) throw error
    takeFailure()
    return true
  }
}
