/** True if a phone's camera took the photo. Forwarded pictures and screenshots have only a few EXIF tags. */
export function isOwnPhoto(tags: Record<string, unknown> = {}): boolean {
  return Boolean(tags.deviceModel || tags.Model || tags.model) || Object.keys(tags).length > 10
}
