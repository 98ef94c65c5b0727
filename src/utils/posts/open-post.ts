import type { FeedFilter, PostContentItem, PostDetail, PostPreviewParam } from '../../api/posts/post'
import { open } from '../../platform/pages'
import { setStorage } from '../../platform/storage'

/** The list that a post is opened from. The screens that follow keep to it. */
interface PostList {
  /** the kind of list */
  type?: string | number
  parentParams?: Partial<FeedFilter>
  PublishMemberID?: number | string
  CategoryID?: number | string
}

type Content = Pick<PostDetail, 'PostID' | 'PostContentList'>

/** A post's pictures and films, in their order. */
export const slidesOf = ({ PostContentList }: Pick<PostDetail, 'PostContentList'>) =>
  (PostContentList ?? []).filter(({ ContentTypeID }) => [2, 4].includes(ContentTypeID))

/** Articles are read and voices heard beside their text: the player has room for neither. */
export const isRead = ({ PostFormatID }: Pick<PostDetail, 'PostFormatID'>) => [1, 3].includes(PostFormatID)

/** `place` is that of the post in its list. */
export function openPostDetail({ PostID }: Pick<PostDetail, 'PostID'>, place: number, list: PostList, kind = ''): void {
  const { type = '', parentParams = {}, PublishMemberID = '' } = list
  open('/page-share/share-detail/share-detail', {
    PostID,
    type: kind,
    shareLen: place,
    pageType: type,
    parentParams,
    PublishMemberID
  })
}

/** Shows a post's pictures and films over the whole screen, from this one on. */
export function openPlayer(post: Content, place: number | '', list: PostList, item?: PostContentItem): void {
  const { type = '', parentParams = {}, PublishMemberID = '', CategoryID = '' } = list
  const slide = Math.max(
    0,
    slidesOf(post).findIndex(({ PostContentID }) => PostContentID === item?.PostContentID)
  )
  setStorage('slide', slide)
  const param: PostPreviewParam = { PostID: post.PostID, slide, shareLen: place, type, PublishMemberID, CategoryID }
  open('/page-share/picture-preview/picture-preview', { param, parentParams })
}
