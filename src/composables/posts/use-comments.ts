import { computed, ref, watch } from 'vue'
import { addComment, addReply, getComments, type CommentPlace, type PostComment } from '../../api/posts/post'
import { showToast } from '../../platform/dialogs'
import { onFresh } from '../../platform/page-life'
import { state } from '../../store'
import { Alert } from '../../utils/dialog-helpers'
import { toLoginFun } from '../../utils/member/session'
import { usePagedList } from '../use-paged-list'
import { useSubmission } from '../use-submission'
import { marked, showMarks } from '../use-toggle'
import { commentLikeOf } from './marks'

/** A comment on the post, or a reply to a comment. */
interface Draft {
  PostID: number
  CommentContent: string
  /** id of the comment that is answered */
  answered?: number
  /** id of the top-level comment above it */
  root?: number
}

export const withoutLoaded = (own: PostComment[], loaded: PostComment[]) =>
  own.filter(({ PostCommentID: id }) => !loaded.some(({ PostCommentID }) => PostCommentID === id))
/**
 * Excludes the member's new comments from all pages but the first, because they are already shown. Such a list uses `reload`:
 * `refresh` loads all pages at once, and would skip as many older comments as the first page has new ones.
 */
export const exceptWritten = (written: PostComment[], PageID: number) =>
  written.length && PageID > 1 ? { NotPostCommentIDList: written.map(({ PostCommentID }) => PostCommentID) } : {}

/**
 * The comments on a post, and the input for new ones. New comments of the member appear at once, but do not count as loaded:
 * otherwise the next page would skip older ones. The player passes other actions for `add` and `reply`. Replies to a comment
 * are loaded by `useReplies`.
 */
export function useComments(PostID: () => number, { add = addComment, reply = addReply } = {}) {
  /** The member's new comments, newest first, and replies, oldest first. */
  const own = ref<PostComment[]>([])

  const list = usePagedList<PostComment>(
    async page => {
      const query = { PostID: PostID(), ...page, ...exceptWritten(ownAbove(), page.PageID) }
      const { Data } = await marked(getComments(query), reply => reply.Data?.List?.map(commentLikeOf))
      return { items: Data?.List, count: Data?.Count }
    },
    ({ PostCommentID }) => PostCommentID
  )
  onFresh(list.reload)
  const ownAbove = (): PostComment[] =>
    withoutLoaded(
      own.value.filter(({ RootID }) => !RootID),
      list.items.value
    )
  const comments = computed(() => [...ownAbove(), ...list.items.value])
  showMarks(() => [...own.value, ...list.items.value].map(commentLikeOf))

  watch(
    PostID,
    () => {
      own.value = []
      clearInput()
    },
    { flush: 'sync' }
  )

  // Writing

  const Focus = ref(false)
  const speackContent = ref('')
  /** the comment that is answered; undefined for a comment on the post */
  const replyItem = ref<PostComment>()
  const placeholder = computed(() => (replyItem.value ? `回复：${replyItem.value.Nickname}` : '说点什么'))

  const { submit } = useSubmission({
    repeats: true,
    lost: () => Alert('网络中断，没有收到结果。评论可能已经发表，或正在审核。请先查看，再决定是否重新发表。')
  })
  const publish = ({ PostID: post, answered, CommentContent }: Draft) => {
    const { ProvinceID, CityID, CountyID, Address } = state.PositionData ?? {}
    const place: CommentPlace = {
      ProvinceID: ProvinceID ?? '',
      CityID: CityID ?? '',
      CountyID: CountyID ?? '',
      Location: Address ?? ''
    }
    return answered
      ? reply({ ...place, CommentContent, PostCommentID: answered })
      : add({ ...place, CommentContent, PostID: post })
  }
  /** Adds a new comment to the list, or to the replies to the comment `RootID`. */
  function show(entry: PostComment, RootID = 0): void {
    if (RootID) own.value.push({ ...entry, RootID })
    else own.value.unshift(entry)
  }

  /** Opens the input for a reply or for a comment on the post. */
  function write(answered?: PostComment): void {
    if (!state.MemberID) return toLoginFun()
    // A reply that the user has begun stays a reply.
    replyItem.value = answered ?? (speackContent.value.trim() ? replyItem.value : undefined)
    Focus.value = true
  }

  function clearInput(): void {
    speackContent.value = ''
    replyItem.value = undefined
    Focus.value = false
  }

  function giveUp(): void {
    Focus.value = false
  }

  /** Sends the comment. Returns true if it was accepted. */
  async function send(): Promise<boolean> {
    const CommentContent = speackContent.value
    if (!CommentContent.trim()) return false
    const answered = replyItem.value
    const form: Draft = {
      PostID: PostID(),
      CommentContent,
      answered: answered?.PostCommentID,
      root: answered && (answered.RootID > 0 ? answered.RootID : answered.PostCommentID)
    }
    const sent = await submit('发表中', form, publish)
    if (!sent) return false
    const { MessageBody, CommentDetail } = sent.Data ?? {}
    const isRefused = Number(MessageBody?.result) === 2
    if (isRefused) showToast(MessageBody.reason)
    if (form.PostID !== PostID()) return !isRefused
    clearInput()
    if (isRefused) return false
    // The record may be empty while the comment is under review.
    if (CommentDetail?.PostCommentID) show({ ...CommentDetail, IsLike: 0, LikeCount: 0 }, form.root)
    return true
  }

  return {
    ...list,
    PostID,
    own,
    comments,
    speackContent,
    placeholder,
    Focus,
    write,
    giveUp,
    send
  }
}
export type Comments = ReturnType<typeof useComments>
