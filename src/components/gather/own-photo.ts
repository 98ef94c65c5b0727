/** Whether a phone's camera took a photo, by what the photo says of itself. What was sent on or cut out of a screen says little. */
export function isOwnPhoto(tags: Record<string, unknown> = {}): boolean {
  return Boolean(tags.deviceModel || tags.Model || tags.model) || Object.keys(tags).length > 10
}
