import { readList } from '../../platform/route-text'

/** Reads the attributes that a review stores as text. Returns an empty list if the text is damaged. */
export const readAttributes = (text?: string) =>
  readList<{ AttributeValue: string }>(text).filter(
    entry => typeof entry?.AttributeValue === 'string' && entry.AttributeValue
  )
