/** The attributes that a review keeps as text. What cannot be read shows none. */
export function readAttributes(text = ''): { AttributeValue: string }[] {
  try {
    const list: unknown = JSON.parse(text)
    return Array.isArray(list) ? list.filter(entry => typeof entry?.AttributeValue === 'string' && entry.AttributeValue) : []
  } catch {
    return []
  }
}
