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
import { Alert } from '../../utils/dialog-helpers'
import { toLoginFun } from '../../utils/member/session'
import { usePagedList } from '../use-paged-list'
import { useSubmission } from '../use-submission'
import { marked, showMarks } from '../use-toggle'
import { commentLikeOf } from './marks'

/** The replies under a comment, as far as they are loaded, and apart from them those just written here. */
interface Thread {
  loaded: PostComment[]
  own: PostComment[]
  isLoading: boolean
  isComplete: boolean
  nextPage: number
}

/** What he writes, on the post or under one of its comments. */
interface Draft {
  draft: number
  PostID: number
  CommentContent: string
  /** the comment that he answers */
  answered?: number
  /** the one under which that stands */
  root?: number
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
      const query = { PostID: PostID(), PageID, PageSize: pageSize, ...except(ownAbove(), PageID) }
      const { Data } = await marked(getComments(query), reply => reply.Data?.List?.map(commentLikeOf))
      return { items: Data?.List, count: Data?.Count, isLast: (Data?.List?.length ?? 0) < pageSize }
    },
    ({ PostCommentID }) => PostCommentID
  )
  const ownAbove = (): PostComment[] => without(own.value, list.items.value)
  const comments = computed(() => [...ownAbove(), ...list.items.value])
  /** With the replies. */
  const all = () => [
    ...comments.value,
    ...[...threads.values()].flatMap(({ loaded, own: written }) => [...loaded, ...written])
  ]
  showMarks(() => all().map(commentLikeOf))

  function forget(): void {
    own.value = []
    threads.clear()
    giveUp()
    replyItem.value = undefined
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
      const query = {
        PostID: PostID(),
        PostCommentID: comment.PostCommentID,
        PageID,
        PageSize: replyPageSize,
        ...except(ownBelow, PageID)
      }
      const { Data } = await marked(getReplies(query), reply =>
        [reply.Data?.CommentDetail ?? [], reply.Data?.ReplyList ?? []].flat().map(commentLikeOf)
      )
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

  const { submit } = useSubmission()
  /** Which one he is writing: the same words may be written again once they are out. */
  let draft = 0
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
  /** The newest comment that was there before his own. */
  let newest = 0
  const question = {
    async look() {
      newest = Math.max(0, ...all().map(({ PostCommentID }) => PostCommentID))
    },
    async find({ PostID: post, root, CommentContent }: Draft): Promise<CommentVerdict | false> {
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
  }
  /** Shows what he has written, under the comment `root` or among those on the post. */
  function show(entry: PostComment, root = 0): void {
    if (root) threadOf(root).own.push(entry)
    else own.value.unshift(entry)
  }

  /** Opens the input: for an answer, or else for a comment on the post. */
  function write(answered?: PostComment): void {
    if (!state.MemberID) return toLoginFun()
    replyItem.value = answered ?? replyItem.value
    Focus.value = true
  }

  function giveUp(): void {
    Focus.value = false
    // What he has begun as an answer goes out as one.
    if (!speackContent.value.trim()) replyItem.value = undefined
  }

  /** Completes with whether the comment was accepted. */
  async function send(): Promise<boolean> {
    const CommentContent = speackContent.value
    if (!CommentContent.trim()) return false
    const answered = replyItem.value
    const form: Draft = {
      draft,
      PostID: PostID(),
      CommentContent,
      answered: answered?.PostCommentID,
      root: answered && (answered.RootID > 0 ? answered.RootID : answered.PostCommentID)
    }
    const sent = await submit('发表中', form, publish, question, {
      arrived({ CommentDetail }) {
        if (CommentDetail) show(CommentDetail, CommentDetail.RootID)
        void Alert('之前的评论已经发表，这次的还没有发表。')
      }
    })
    if (!sent) return false
    draft++
    const { MessageBody, CommentDetail } = sent.Data ?? {}
    const isRefused = Number(MessageBody?.result) === 2
    if (isRefused) showToast(MessageBody.reason)
    if (form.PostID !== PostID()) return !isRefused
    speackContent.value = ''
    giveUp()
    if (isRefused) return false
    if (CommentDetail) show({ ...CommentDetail, IsLike: 0, LikeCount: 0 }, form.root)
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
