import type { FeedFilter } from '../api/post'

/** A record from a screen's query, which may come from a link: anything else gives an empty one. */
export function recordOf(text?: string): Record<string, unknown> {
  try {
    const record: unknown = JSON.parse(text ?? '')
    return record && typeof record === 'object' && !Array.isArray(record) ? record as Record<string, unknown> : {}
  } catch {
    return {}
  }
}

/** The list that a post was opened from. Only its known fields count: they go into requests. */
export function feedFilterOf(text?: string): Partial<FeedFilter> {
  const given = recordOf(text)
  return Object.fromEntries(['ShareType', 'RecommendType', 'Keywords'].filter(name => typeof given[name] === 'string').map(name => [name, given[name]]))
}
