/** How far apart two places are, near enough for a move of some kilometres; to the whole metre in each direction. */
export function kilometresBetween(
  [fromLongitude, fromLatitude]: [number, number],
  [toLongitude, toLatitude]: [number, number]
): number {
  const east = Math.round(100000 * (toLongitude - fromLongitude))
  const north = Math.round(111320 * (toLatitude - fromLatitude))
  return Number((Math.hypot(east, north) / 1000).toFixed(5))
}
