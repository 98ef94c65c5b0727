import { readList } from '../../platform/route-text'

/** The attributes that a review keeps as text. What cannot be read shows none. */
export const readAttributes = (text?: string) =>
  readList<{ AttributeValue: string }>(text).filter(
    entry => typeof entry?.AttributeValue === 'string' && entry.AttributeValue
  )
