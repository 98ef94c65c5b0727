import { state } from '../store'

/**
 * A loader that may begin again before its reply is there. Only the newest run's reply is applied, and none that was
 * meant for another member.
 */
export function newestOnly<Params extends unknown[], Result>(
  load: (...params: Params) => Promise<Result>,
  apply: (result: Result) => void
): (...params: Params) => Promise<void> {
  let newest = 0
  return async (...params) => {
    const run = ++newest
    const { MemberID } = state
    const result = await load(...params)
    if (run === newest && state.MemberID === MemberID) apply(result)
  }
}
