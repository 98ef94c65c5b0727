import type { FeedFilter, PostContentItem, PostDetail, PostPreviewParam } from '../../api/posts/post'
import { open } from '../../platform/pages'
import { setStorage } from '../../platform/storage'

/** The list that a post is opened from. The next screens show the posts of the same list. */
interface PostList {
  /** the kind of list */
  type?: string | number
  parentParams?: Partial<FeedFilter>
  PublishMemberID?: number | string
  CategoryID?: number | string
}

type Content = Pick<PostDetail, 'PostID' | 'PostContentList'>

/** Returns a post's pictures and videos. */
export const slidesOf = ({ PostContentList }: Pick<PostDetail, 'PostContentList'>) =>
  (PostContentList ?? []).filter(({ ContentTypeID }) => [2, 4].includes(ContentTypeID))

/** True for articles and voice posts: they open in `share-detail`, because the full-screen player cannot show them. */
export const opensInDetail = ({ PostFormatID }: Pick<PostDetail, 'PostFormatID'>) => [1, 3].includes(PostFormatID)

/** `index`: the post's position in its list. */
export function openPostDetail({ PostID }: Pick<PostDetail, 'PostID'>, index: number, list: PostList, kind = ''): void {
  const { type = '', parentParams = {}, PublishMemberID = '' } = list
  open('/page-share/share-detail/share-detail', {
    PostID,
    type: kind,
    shareLen: index,
    pageType: type,
    parentParams,
    PublishMemberID
  })
}

/** Shows a post's pictures and videos on the full screen, starting with `item`. */
export function openPlayer(post: Content, index: number | '', list: PostList, item?: PostContentItem): void {
  const { type = '', parentParams = {}, PublishMemberID = '', CategoryID = '' } = list
  const slide = Math.max(
    0,
    slidesOf(post).findIndex(({ PostContentID }) => PostContentID === item?.PostContentID)
  )
  setStorage('slide', slide)
  const param: PostPreviewParam = { PostID: post.PostID, slide, shareLen: index, type, PublishMemberID, CategoryID }
  open('/page-share/picture-preview/picture-preview', { param, parentParams })
}
