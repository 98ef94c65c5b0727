import { onReturn } from '../platform/page-life'
import { quietly } from '../request'
import { newestOnly } from './newest-only'

/**
 * Creates the `find` function for a submission that adds an entry to a list: it looks for an entry that was not there before.
 * The list is loaded while the user fills in the form, so that he does not have to wait after his tap.
 *
 *     const added = useAdded(readWithdrawals, ({ WithdrawID }) => WithdrawID)
 *     await submit('提交中', { WithdrawAmount }, addWithdrawal, { find: added() })
 */
export function useAdded<Entry>(read: () => Promise<Entry[] | null | undefined>, keyOf: (entry: Entry) => unknown) {
  let existingKeys: Set<unknown> | undefined
  const readKeys = newestOnly(read, entries => {
    existingKeys = new Set(entries?.map(keyOf))
  })
  function readAhead(): void {
    quietly(readKeys).catch(() => {})
  }
  readAhead()
  onReturn(readAhead)

  return () => {
    const before = existingKeys
    return async (): Promise<Entry | false> => {
      if (!before) throw new Error('the earlier entries have not been loaded')
      return (await read())?.find(entry => !before.has(keyOf(entry))) ?? false
    }
  }
}
