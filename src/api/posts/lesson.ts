import { action, repeatable } from '../action'
import type { FeedFilter, PostDetail, PostGoodsEntry } from './post'

/** The query for the posts that follow `PostID` in its list. */
export type PostsAfter = Partial<FeedFilter> & {
  Limit: number
  PostID: number | ''
  ClickMemberID?: number | string
  ClickCategoryID?: number | string
}
export interface FollowingPosts {
  List?: PostDetail[]
  /** where an empty page continues; 0 at the end of the list */
  LastPostID: number
}
export const getPostsAfter = repeatable<PostsAfter, FollowingPosts>('share/v2/share', 'tarvex.post.prelist.get')
export const getLessonsAfter = repeatable<PostsAfter, FollowingPosts>('share/v2/share', 'tarvex.postaudio.prelist.get')
/** Returns the voice posts after a voice post. */
export const getVoicesAfter = repeatable<PostsAfter, FollowingPosts>('share/v5/share', 'tarvex.postaudio.prelist.get')

interface Position {
  PostContentID: number
  PostID: number
  /** seconds */
  MediaPlayPosition: number | ''
}
/** Reports that a video or recording starts. `IsNeedAddPostPlayCount` "1" adds a play to the post's count. */
export const startMedia = action<Position & { IsNeedAddPostPlayCount: '0' | '1' }>(
  'share/v2/share',
  'tarvex.post.media.init'
)
export const reportPosition = action<Position>('share/v2/share', 'tarvex.postrecord.update.query')

export const getPostGoods = repeatable<
  { PostID: number; PageID: number; PageSize: number },
  { PostGoodsList?: PostGoodsEntry[]; GoodsCount: number }
>('share/v2/share', 'tarvex.postgoods.list.get')
