import { action, repeatable } from '../action'
import type { FeedFilter, PostDetail, PostGoodsEntry } from './post'

/** What the players ask for: the posts that follow one in its list, and where the member stands in each. */
export type PostsAfter = Partial<FeedFilter> & {
  Limit: number
  PostID: number | ''
  ClickMemberID?: number | string
  ClickCategoryID?: number | string
}
/** `LastPostID` of an empty page: from there the list goes on; 0 at its end. */
export interface FollowingPosts {
  List?: PostDetail[]
  LastPostID: number
}
export const getPostsAfter = repeatable<PostsAfter, FollowingPosts>('share/v2/share', 'tarvex.post.prelist.get')
export const getLessonsAfter = repeatable<PostsAfter, FollowingPosts>('share/v2/share', 'tarvex.postaudio.prelist.get')
/** The same after a voice post. */
export const getVoicesAfter = repeatable<PostsAfter, FollowingPosts>('share/v5/share', 'tarvex.postaudio.prelist.get')

interface Position {
  PostContentID: number
  PostID: number
  /** seconds */ MediaPlayPosition: number | ''
}
/** A film or sound begins; with "1" it counts as played once more. */
export const startMedia = action<Position & { IsNeedAddPostPlayCount: '0' | '1' }>(
  'share/v2/share',
  'tarvex.post.media.init'
)
export const reportPosition = action<Position>('share/v2/share', 'tarvex.postrecord.update.query')

export const getPostGoods = repeatable<
  { PostID: number; PageID: number; PageSize: number },
  { PostGoodsList?: PostGoodsEntry[]; GoodsCount: number }
>('share/v2/share', 'tarvex.postgoods.list.get')
