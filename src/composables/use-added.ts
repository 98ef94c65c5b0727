import { onReturn } from '../platform/page-life'
import { quietly } from '../request'
import { newestOnly } from './reading'

/**
 * The question about a submission that adds an entry to a list of the person's own. What stands there before is read while
 * he fills in the form: nobody waits for it after his tap, and each tap has a question of its own.
 *
 *     const added = useAdded(readWithdrawals, ({ WithdrawID }) => WithdrawID)
 *     await submit('提交中', { WithdrawAmount }, addWithdrawal, { find: added() })
 */
export function useAdded<Entry>(read: () => Promise<Entry[] | null | undefined>, keyOf: (entry: Entry) => unknown) {
  let standing: Set<unknown> | undefined
  const readKeys = newestOnly(read, entries => {
    standing = new Set(entries?.map(keyOf))
  })
  function readAhead(): void {
    quietly(readKeys).catch(() => {})
  }
  readAhead()
  onReturn(readAhead)

  return () => {
    const before = standing
    return async (): Promise<Entry | false> => {
      if (!before) throw new Error('nobody knows which entry is new')
      return (await read())?.find(entry => !before.has(keyOf(entry))) ?? false
    }
  }
}
