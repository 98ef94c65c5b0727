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

/**
 * Returns false if the service's list no longer contains a post, because the member has unfollowed its author or
 * removed the favourite. The app still shows the post.
 */
export function isStillIn(ShareType: string | undefined, { IsFollowed, IsFavorite }: PostDetail): boolean {
  return (ShareType === 'follow' ? IsFollowed : ShareType === 'favorite' ? IsFavorite : 1) !== 0
}
