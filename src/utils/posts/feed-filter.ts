import { readRecord } from '../../platform/route-text'
import type { FeedFilter, PostDetail } from '../../api/posts/post'

/** The list that a post was opened from. Only its known fields count: they go into requests. */
export function feedFilterOf(text?: string): Partial<FeedFilter> {
  const given = readRecord(text)
  return Object.fromEntries(
    ['ShareType', 'RecommendType', 'Keywords']
      .filter(name => typeof given[name] === 'string')
      .map(name => [name, given[name]])
  )
}

/** Whether the service still has a post in this list: one stays shown when its author is left, or it is no longer saved. */
export function isStillIn(ShareType: string | undefined, { IsFollowed, IsFavorite }: PostDetail): boolean {
  return (ShareType === 'follow' ? IsFollowed : ShareType === 'favorite' ? IsFavorite : 1) !== 0
}
