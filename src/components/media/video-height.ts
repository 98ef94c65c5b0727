/** height of the text below a video, in px */
const textHeight = 98

/**
 * Returns how much of the height above the text a video of full width needs, in per cent, or 0 if its size is unknown.
 * From 90 on, the video is cropped to fill the screen.
 */
export function videoHeight(
  width: number | string,
  height: number | string,
  screen: { windowWidth: number; windowHeight: number }
): number {
  const [w, h] = [Math.trunc(Number(width)), Math.trunc(Number(height))]
  if (!w || !h) return 0
  return Math.round(((h / (w / screen.windowWidth)) * 10000) / (screen.windowHeight - textHeight)) / 100 || 100
}
