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

/** What he writes, on the post or under one of its comments. */
interface Draft {
  PostID: number
  CommentContent: string
  /** the comment that he answers */
  answered?: number
  /** the one under which that stands */
  root?: number
}

export const without = (own: PostComment[], loaded: PostComment[]) =>
  own.filter(({ PostCommentID: id }) => !loaded.some(({ PostCommentID }) => PostCommentID === id))
/** The first page may bring what he has written, the others leave it out. */
export const except = (written: PostComment[], PageID: number) =>
  written.length && PageID > 1 ? { NotPostCommentIDList: written.map(({ PostCommentID }) => PostCommentID) } : {}

/**
 * The comments on a post, and what the member writes. His new ones show at once; they don't count as loaded, so that none
 * of the older ones is missed. The player's comments are written by actions of their own. `useReplies` has what stands
 * under a comment.
 */
export function useComments(PostID: () => number, { add = addComment, reply = addReply } = {}) {
  const pageSize = 10
  /** What he has written here: on the post the newest first, under a comment in its order. */
  const own = ref<PostComment[]>([])

  const list = usePagedList<PostComment>(
    async PageID => {
      const query = { PostID: PostID(), PageID, PageSize: pageSize, ...except(ownAbove(), PageID) }
      const { Data } = await marked(getComments(query), reply => reply.Data?.List?.map(commentLikeOf))
      return { items: Data?.List, count: Data?.Count, isLast: (Data?.List?.length ?? 0) < pageSize }
    },
    ({ PostCommentID }) => PostCommentID
  )
  onFresh(list.refresh)
  const ownAbove = (): PostComment[] =>
    without(
      own.value.filter(({ RootID }) => !RootID),
      list.items.value
    )
  const comments = computed(() => [...ownAbove(), ...list.items.value])
  showMarks(() => [...own.value, ...list.items.value].map(commentLikeOf))

  watch(
    PostID,
    () => {
      own.value = []
      beginAnew()
    },
    { flush: 'sync' }
  )

  // Writing

  const Focus = ref(false)
  const speackContent = ref('')
  /** what he answers; nothing when he writes about the post */
  const replyItem = ref<PostComment>()
  const placeholder = computed(() => (replyItem.value ? `回复：${replyItem.value.Nickname}` : '说点什么'))

  const { submit } = useSubmission({
    repeats: true,
    lost: () => Alert('网络中断，没有收到结果。评论可能已经发表，或正在审核。请先确认，再决定是否重新发表。')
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
  /** Shows what he has written, under the comment `RootID` or among those on the post. */
  function show(entry: PostComment, RootID = 0): void {
    if (RootID) own.value.push({ ...entry, RootID })
    else own.value.unshift(entry)
  }

  /** Opens the input: for an answer, or else for a comment on the post. */
  function write(answered?: PostComment): void {
    if (!state.MemberID) return toLoginFun()
    // What he has begun as an answer goes out as one.
    replyItem.value = answered ?? (speackContent.value.trim() ? replyItem.value : undefined)
    Focus.value = true
  }

  function beginAnew(): void {
    speackContent.value = ''
    replyItem.value = undefined
    Focus.value = false
  }

  function giveUp(): void {
    Focus.value = false
  }

  /** Completes with whether the comment was accepted. */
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
    beginAnew()
    if (isRefused) return false
    // While it is under review, the record may be empty.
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
