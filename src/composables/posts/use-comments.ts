import { computed, reactive, ref, watch } from 'vue'
import {
  addComment,
  addReply,
  getComments,
  getReplies,
  type CommentPlace,
  type CommentVerdict,
  type PostComment
} from '../../api/posts/post'
import { showToast } from '../../platform/dialogs'
import { state } from '../../store'
import { toLoginFun } from '../../utils/member/session'
import { usePagedList } from '../use-paged-list'
import { useOldSubmission } from '../use-old-submission'

/** The replies under a comment, as far as they are loaded, and apart from them those just written here. */
interface Thread {
  loaded: PostComment[]
  own: PostComment[]
  isLoading: boolean
  isComplete: boolean
  nextPage: number
}

const without = (own: PostComment[], loaded: PostComment[]) =>
  own.filter(({ PostCommentID: id }) => !loaded.some(({ PostCommentID }) => PostCommentID === id))

/**
 * The comments on a post, with their replies, and what the member writes. His new ones show at once; they don't count
 * as loaded, so that none of the older ones is missed. `restart` begins, also for another post. The player's comments
 * are written by actions of their own.
 */
export function useComments(
  PostID: () => number,
  { replyPageSize = 6, add = addComment, reply = addReply, speackContent = ref('') } = {}
) {
  const pageSize = 10
  const own = ref<PostComment[]>([])
  const threads = reactive(new Map<number, Thread>())
  /** The first page may bring what he has written, the others leave it out. */
  const except = (written: PostComment[], PageID: number) =>
    written.length && PageID > 1 ? { NotPostCommentIDList: written.map(({ PostCommentID }) => PostCommentID) } : {}

  const list = usePagedList<PostComment>(
    async PageID => {
      const { Data } = await getComments({
        PostID: PostID(),
        PageID,
        PageSize: pageSize,
        ...except(ownAbove(), PageID)
      })
      return { items: Data?.List, count: Data?.Count, isLast: (Data?.List?.length ?? 0) < pageSize }
    },
    ({ PostCommentID }) => PostCommentID
  )
  const ownAbove = (): PostComment[] => without(own.value, list.items.value)
  const comments = computed(() => [...ownAbove(), ...list.items.value])

  function forget(): void {
    own.value = []
    threads.clear()
    giveUp()
  }
  watch(
    PostID,
    () => {
      forget()
      speackContent.value = ''
    },
    { flush: 'sync' }
  )

  /** Forgets all that was loaded, and loads the first page. */
  function restart(): Promise<void> {
    forget()
    return list.restart()
  }

  function threadOf(PostCommentID: number): Thread {
    if (!threads.has(PostCommentID))
      threads.set(PostCommentID, { loaded: [], own: [], isLoading: false, isComplete: false, nextPage: 1 })
    return threads.get(PostCommentID)!
  }
  const repliesOf = ({ PostCommentID }: PostComment) => {
    const { loaded, own: written } = threadOf(PostCommentID)
    return [...loaded, ...without(written, loaded)]
  }
  const hasMoreReplies = ({ PostCommentID, ReplyCount }: PostComment) => {
    const { loaded, isComplete } = threadOf(PostCommentID)
    return !isComplete && loaded.length < ReplyCount
  }
  const isUnfolded = ({ PostCommentID }: PostComment) => threadOf(PostCommentID).nextPage > 1

  /** The next page of replies; `again` begins with the first one, and renews the comment itself. */
  async function loadReplies(comment: PostComment, again = false): Promise<void> {
    const thread = threadOf(comment.PostCommentID)
    if (thread.isLoading || (!again && thread.isComplete)) return
    thread.isLoading = true
    const PageID = again ? 1 : thread.nextPage
    const ownBelow = without(thread.own, thread.loaded)
    try {
      const { Data } = await getReplies({
        PostID: PostID(),
        PostCommentID: comment.PostCommentID,
        PageID,
        PageSize: replyPageSize,
        ...except(ownBelow, PageID)
      })
      const page = Data?.ReplyList ?? []
      thread.loaded = PageID === 1 ? page : [...thread.loaded, ...without(page, thread.loaded)]
      thread.isComplete = page.length < replyPageSize
      thread.nextPage = PageID + 1
      if (again) Object.assign(comment, Data?.CommentDetail)
    } finally {
      thread.isLoading = false
    }
  }

  // Writing

  const Focus = ref(false)
  /** Whom he answers; nobody when he writes about the post. */
  const replyItem = ref<PostComment>()
  const placeholder = computed(() => (replyItem.value ? `回复：${replyItem.value.Nickname}` : '说点什么'))
  const { submit } = useOldSubmission(speackContent)

  /** Opens the input: for an answer, or else for a comment on the post. */
  function write(answered?: PostComment): void {
    if (!state.MemberID) return toLoginFun()
    replyItem.value = answered
    Focus.value = true
  }

  function giveUp(): void {
    Focus.value = false
    replyItem.value = undefined
  }

  /** Completes with whether the comment was accepted. */
  async function send(): Promise<boolean> {
    const CommentContent = speackContent.value
    if (!CommentContent.trim()) return false
    const [post, answered] = [PostID(), replyItem.value]
    const { ProvinceID, CityID, CountyID, Address } = state.PositionData ?? {}
    const place: CommentPlace = {
      ProvinceID: ProvinceID ?? '',
      CityID: CityID ?? '',
      CountyID: CountyID ?? '',
      Location: Address ?? ''
    }
    /** Under which comment it will stand, and what is there already. */
    const root = answered && (answered.RootID > 0 ? answered.RootID : answered.PostCommentID)
    const { loaded = [], own: written = [] } = root ? threadOf(root) : {}
    const newest = Math.max(0, ...[...comments.value, ...loaded, ...written].map(({ PostCommentID }) => PostCommentID))
    async function has(): Promise<CommentVerdict | false> {
      const query = { PostID: post, PageID: 1, PageSize: 50 }
      const entries = root
        ? (await getReplies({ ...query, PostCommentID: root })).Data?.ReplyList
        : (await getComments(query)).Data?.List
      const CommentDetail = entries?.find(
        ({ PostCommentID, MemberID, CommentContent: text }) =>
          PostCommentID > newest && MemberID === Number(state.MemberID) && text.trim() === CommentContent.trim()
      )
      return CommentDetail ? { MessageBody: { result: 1, reason: '' }, CommentDetail } : false
    }
    const sent = await submit(
      '发表中',
      () =>
        answered
          ? reply({ ...place, CommentContent, PostCommentID: answered.PostCommentID })
          : add({ ...place, CommentContent, PostID: post }),
      { has }
    )
    if (!sent) return false
    const { MessageBody, CommentDetail } = sent.Data ?? {}
    const isRefused = Number(MessageBody?.result) === 2
    if (isRefused) showToast(MessageBody.reason)
    if (post !== PostID()) return !isRefused
    speackContent.value = ''
    giveUp()
    if (isRefused) return false
    if (CommentDetail) {
      const entry: PostComment = { ...CommentDetail, IsLike: 0, LikeCount: 0 }
      if (root) threadOf(root).own.push(entry)
      else own.value.unshift(entry)
    }
    return true
  }

  return {
    ...list,
    comments,
    restart,
    repliesOf,
    hasMoreReplies,
    isUnfolded,
    loadReplies,
    speackContent,
    placeholder,
    Focus,
    write,
    giveUp,
    send
  }
}
