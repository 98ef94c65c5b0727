import type { BulkCartLine, BulkChange } from '../../api/orders/mass'
import { useTurns } from '../../composables/use-turns'
import { changesOf } from './lines'

/** Sends changed lines, one request at a time. Quick changes of a line are sent together, with the newest counts. */
export function useBulkSending(
  post: (changes: BulkChange[]) => Promise<unknown>,
  load: () => Promise<unknown>,
  afterwards: (line: BulkCartLine) => Promise<unknown>,
  putBack?: () => void
) {
  const turns = useTurns(load, putBack)
  const waiting = new Set<BulkCartLine>()
  return {
    ...turns,
    async send(line: BulkCartLine): Promise<void> {
      if (waiting.has(line)) return
      waiting.add(line)
      await turns.change(
        async () => {
          waiting.delete(line)
          await post(changesOf(line))
        },
        () => afterwards(line)
      )
    }
  }
}
