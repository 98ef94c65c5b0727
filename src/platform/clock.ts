/** A phone's clock may be wrong by days; the replies say what time it is at the service. */

/** By so many ms the phone is ahead of the service. */
let ahead = 0
/** A reply takes its time, and a clock that is nearly right is left alone. */
const tolerance = 60000

/** What time it is at the service. */
export const now = () => Date.now() - ahead

/** `date` is the header of a fresh reply. From another origin a browser shows it only when the service allows that. */
export function setClock(date: string | null): void {
  const time = Date.parse(date ?? '')
  if (!time) return
  const difference = Date.now() - time
  if (Math.abs(difference - ahead) > tolerance) ahead = Math.abs(difference) > tolerance ? difference : 0
}
