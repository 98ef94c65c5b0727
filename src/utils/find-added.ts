import type { Reply } from '../api/action'
import { RefusedError } from '../request'

/**
 * For a submission that adds an entry to a list of the person's own. What stands there is read before it is sent, so
 * that after a lost reply its entry can be told from earlier ones like it. An entry that can be changed is then given what
 * the form says by now: `renew` sends that.
 *
 *     const added = findAdded(async () => (await getTitles()).Data.List, ({ TitleID }) => TitleID)
 *     const renew = ({ TitleID }) => changeTitle({ ...title, TitleID })
 *     await submit('保存中', () => added.send(() => addTitle(title), renew), { has: () => added.find(renew) })
 */
export function findAdded<Entry extends object>(
  read: () => Promise<Entry[] | null | undefined>,
  keyOf: (entry: Entry) => unknown
) {
  /** What stood there before the submission of which nobody knows yet what has become. */
  let before: Set<unknown> | undefined
  const newIn = (entries?: Entry[] | null) => entries?.find(entry => before && !before.has(keyOf(entry)))
  type Renew = (entry: Entry) => unknown

  return {
    async send<Data>(submit: () => Promise<Reply<Data>>, renew?: Renew): Promise<Reply<Data>> {
      const entries = await read()
      // The last one has arrived after all, later than it was looked for.
      const late = newIn(entries)
      if (late) await renew?.(late)
      before = new Set(entries?.map(keyOf))
      if (late) return { Status: 'Success', ErrCode: 0, ErrMsg: '', Reason: '', Data: late as unknown as Data }
      try {
        const reply = await submit()
        before = undefined
        return reply
      } catch (error) {
        if (error instanceof RefusedError) before = undefined
        throw error
      }
    },
    async find(renew?: Renew): Promise<Entry | false> {
      const entry = newIn(await read())
      if (entry) await renew?.(entry)
      return entry ?? false
    }
  }
}
