import { getCurrentInstance, inject, onScopeDispose } from 'vue'
import { TransportError } from '../platform/network'
import { pageKey } from '../platform/page-life'
import { quietly } from '../request'
import { state } from '../store'

/**
 * Returns a function that loads data and applies the reply. `apply` must not change what the user has opened, chosen or typed.
 *
 * - If the function is called again before the reply, only the newest reply is applied, and all callers wait for it.
 * - A reply is dropped if another member has signed in since the request.
 * - After a network error the data are loaded again when the network returns.
 *
 *     const getAddressList = newestOnly(getAddresses, ({ Data }) => { list.value = Data.AddressList ?? [] })
 *     keepFresh(getAddressList)
 */
export function newestOnly<Params extends unknown[], Result>(
  load: (...params: Params) => Promise<Result>,
  apply: (result: Result) => void
): (...params: Params) => Promise<void> {
  const page = getCurrentInstance() ? inject(pageKey, undefined) : undefined
  let newest = 0
  let latestRead = Promise.resolve()
  let again = async () => {}
  if (page)
    onScopeDispose(() => {
      newest = -1
      page.forget(again)
    })

  async function read(run: number, params: Params): Promise<void> {
    const { MemberID } = state
    page?.forget(again)
    try {
      const result = await load(...params)
      if (run === newest && state.MemberID === MemberID) apply(result)
    } catch (error) {
      if (run === newest && error instanceof TransportError) {
        again = () => quietly(() => begin(...params))
        page?.readLater(again)
      }
      if (run >= newest) throw error
    }
    if (run < newest) await latestRead
  }
  async function begin(...params: Params): Promise<void> {
    if (newest < 0) return
    latestRead = read(++newest, params)
    await latestRead
  }
  return begin
}
