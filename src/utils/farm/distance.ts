/** Returns the distance between two places. It is precise enough for a few kilometres. */
export function kilometresBetween(
  [fromLongitude, fromLatitude]: [number, number],
  [toLongitude, toLatitude]: [number, number]
): number {
  const east = Math.round(100000 * (toLongitude - fromLongitude))
  const north = Math.round(111320 * (toLatitude - fromLatitude))
  return Number((Math.hypot(east, north) / 1000).toFixed(5))
}
