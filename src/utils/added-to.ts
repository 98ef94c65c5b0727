/**
 * The question of a submission that adds an entry to a list of the person's own: what stands there is read before it is
 * sent, so that after a lost reply its entry can be told from earlier ones like it.
 *
 *     const waiting = addedTo(readWaiting, ({ WithdrawID }) => WithdrawID)
 *     await submit('提交中', { WithdrawAmount }, addWithdrawal, waiting)
 */
export function addedTo<Entry extends object>(
  read: () => Promise<Entry[] | null | undefined>,
  keyOf: (entry: Entry) => unknown
) {
  let before: Set<unknown> | undefined
  return {
    async look(): Promise<void> {
      before = undefined
      before = new Set((await read())?.map(keyOf))
    },
    async find(): Promise<Entry | false> {
      const known = before
      if (!known) throw new Error('nobody knows which entry is new')
      return (await read())?.find(entry => !known.has(keyOf(entry))) ?? false
    }
  }
}
