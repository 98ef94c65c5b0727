import { quietly } from '../request'

/**
 * Finds what was added although no reply told its number: the one that was not there before. `getIDs` reads those that
 * there are, the newest among them.
 */
export function useAdded(getIDs: () => Promise<number[] | undefined>) {
  let earlier: number[] | undefined
  let readings = 0
  return {
    /** Takes down what there is now, for what is sent later. */
    look(): void {
      const reading = ++readings
      earlier = undefined
      void quietly(getIDs).then(list => {
        if (reading === readings) earlier = list ?? []
      })
    },
    /** Something is being sent: what is still being read may know it already. */
    hold(): void {
      readings++
    },
    async find(begin = quietly): Promise<number | undefined> {
      const known = earlier
      if (!known) throw new Error('nobody knows which one is new')
      return (await begin(getIDs))?.find(id => !known.includes(id))
    }
  }
}
