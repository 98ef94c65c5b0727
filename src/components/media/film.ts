/** What the text under a film needs, in px. */
const textHeight = 98

/**
 * How much of the height above the text a film takes at the full width, in per cent; 0 when its size is not known.
 * One that takes 90 or more fills the screen.
 */
export function filmHeight(
  width: number | string,
  height: number | string,
  screen: { windowWidth: number; windowHeight: number }
): number {
  const [w, h] = [Math.trunc(Number(width)), Math.trunc(Number(height))]
  if (!w || !h) return 0
  return Math.round(((h / (w / screen.windowWidth)) * 10000) / (screen.windowHeight - textHeight)) / 100 || 100
}
