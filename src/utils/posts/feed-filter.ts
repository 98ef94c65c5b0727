import { readRecord } from '../../platform/route-text'
import type { FeedFilter } from '../../api/posts/post'

/** The list that a post was opened from. Only its known fields count: they go into requests. */
export function feedFilterOf(text?: string): Partial<FeedFilter> {
  const given = readRecord(text)
  return Object.fromEntries(
    ['ShareType', 'RecommendType', 'Keywords']
      .filter(name => typeof given[name] === 'string')
      .map(name => [name, given[name]])
  )
}
