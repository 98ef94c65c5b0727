// The service's time. A phone's own clock may be wrong by days.

/** How far the phone's clock is ahead of the service's, in ms. */
let ahead = 0
/** Smaller differences are ignored, because they may come from the reply's travel time. */
const tolerance = 60000

/** Returns the service's time. */
export const now = () => Date.now() - ahead

/** Takes the time from the `date` header of a reply. It is null if the service, on another origin, does not expose it. */
export function setClock(date: string | null): void {
  const time = Date.parse(date ?? '')
  if (!time) return
  const difference = Date.now() - time
  if (Math.abs(difference - ahead) > tolerance) ahead = Math.abs(difference) > tolerance ? difference : 0
}
