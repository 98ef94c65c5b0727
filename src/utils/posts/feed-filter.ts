import { readRecord } from '../../platform/route-text'
import type { FeedFilter, PostDetail } from '../../api/posts/post'

/** Parses the filter of the list that a post was opened from. Keeps only known fields, because it is sent to the service. */
export function feedFilterOf(text?: string): Partial<FeedFilter> {
  const given = readRecord(text)
  return Object.fromEntries(
    ['ShareType', 'RecommendType', 'Keywords']
      .filter(name => typeof given[name] === 'string')
      .map(name => [name, given[name]])
  )
}

/** Returns false for a post that is still shown, although the member has unfollowed its author or removed the favourite. */
export function isStillIn(ShareType: string | undefined, { IsFollowed, IsFavorite }: PostDetail): boolean {
  return (ShareType === 'follow' ? IsFollowed : ShareType === 'favorite' ? IsFavorite : 1) !== 0
}
