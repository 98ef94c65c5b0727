/** Adds an alpha value to a six-digit colour. Returns an empty text for anything else. */
export function hexToRgb(colour: string, alpha = 0.1): string {
  const [, ...pairs] = /^#([0-9a-f]{2})([0-9a-f]{2})([0-9a-f]{2})$/i.exec(colour) ?? []
  return pairs.length ? `rgb(${pairs.map(pair => parseInt(pair, 16)).join(', ')}, ${alpha})` : ''
}
export const hexToRgba = hexToRgb
