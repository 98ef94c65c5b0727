import { computed } from 'vue'
import { getReplies, type PostComment } from '../../api/posts/post'
import { onFresh } from '../../platform/page-life'
import { usePagedList, type ListPage } from '../use-paged-list'
import { marked, showMarks } from '../use-toggle'
import { commentLikeOf } from './marks'
import { exceptWritten, withoutLoaded, type Comments } from './use-comments'

/** The replies to a comment, loaded page by page, and after them the member's new ones. */
export function useReplies(comment: () => PostComment, comments: Comments, pageSize: number) {
  const written = () => comments.own.value.filter(({ RootID }) => RootID === comment().PostCommentID)
  const { items, isLoadOk, noMoreData, loadNext, reload } = usePagedList<PostComment>(
    async (page): Promise<ListPage<PostComment>> => {
      const query = { PostID: comments.PostID(), PostCommentID: comment().PostCommentID, ...page }
      const { Data } = await marked(getReplies({ ...query, ...exceptWritten(ownBelow(), page.PageID) }), reply =>
        [reply.Data?.CommentDetail ?? [], reply.Data?.ReplyList ?? []].flat().map(commentLikeOf)
      )
      const ReplyCount = Data?.ReplyCount ?? comment().ReplyCount
      if (page.PageID === 1) Object.assign(comment(), Data?.CommentDetail, { ReplyCount })
      return { items: Data?.ReplyList }
    },
    ({ PostCommentID }) => PostCommentID,
    { pageSize }
  )
  onFresh(() => isLoadOk.value && reload())
  showMarks(() => items.value.map(commentLikeOf))
  const ownBelow = (): PostComment[] => withoutLoaded(written(), items.value)

  return {
    replies: computed(() => [...items.value, ...ownBelow()]),
    hasMore: computed(() => !noMoreData.value && items.value.length < comment().ReplyCount),
    written,
    isUnfolded: isLoadOk,
    loadNext,
    reload
  }
}
