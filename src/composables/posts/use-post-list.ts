import { onUnmounted, watch, type Ref } from 'vue'
import {
  blockPosts,
  getComments,
  getListedPost,
  type Block,
  type PostDetail,
  type PostPage
} from '../../api/posts/post'
import { onReturn, onShow } from '../../platform/page-life'
import { getStorage } from '../../platform/storage'
import { RefusedError } from '../../request'
import { setState, state } from '../../store'
import { Toast } from '../../utils/dialog-helpers'
import { newestOnly } from '../reading'
import { usePagedList, type ListPage } from '../use-paged-list'
import { marked, showMarks } from '../use-toggle'
import { marksOfPost } from './marks'

export const postsPerPage = 10

/** Every list of posts that is open, whether it is on top or not. */
const openLists = new Set<(gone: Block) => void>()

/** What the member has deleted or blocked leaves every list at once. */
export function dropFromLists(what: Block): void {
  for (const drop of openLists) drop(what)
}

/** The member no longer wants to see a post, or an author. */
export async function blockFromLists(what: Block): Promise<void> {
  await blockPosts(what)
  dropFromLists(what)
  Toast('屏蔽成功')
}

/** A list of posts that is open takes in at once what the member marks anywhere, and drops what he deletes or blocks. */
export function followChanges(items: Ref<PostDetail[]>, remove: (match: (post: PostDetail) => boolean) => void): void {
  const drop = ({ BlockTypeID, SourceID }: Block) =>
    remove(post => SourceID === (BlockTypeID === 1 ? post.PostID : post.MemberID))
  openLists.add(drop)
  onUnmounted(() => openLists.delete(drop))

  showMarks(() => items.value.flatMap(marksOfPost))
}

/** What the service refuses to give changes nothing. */
const unlessRefused = <Result>(asked: Promise<Result>) =>
  asked.catch((error: unknown) => {
    if (!(error instanceof RefusedError)) throw error
  })

interface Habits {
  /** loads a post again */
  getPost?: typeof getListedPost
  /** whether a post that stays here is still in the service's list */
  isListed?: (post: PostDetail) => unknown
}

/**
 * Posts, page by page. What changes elsewhere while the list is open shows in it: a mark and a block at once, a post that
 * was commented on when the person comes back.
 */
export function usePostList(
  loadPage: (PageID: number) => Promise<{ Data?: PostPage }>,
  { getPost = getListedPost, isListed }: Habits = {}
) {
  const list = usePagedList<PostDetail>(
    async (PageID): Promise<ListPage<PostDetail>> => {
      const { Data } = await marked(loadPage(PageID), reply => reply.Data?.List?.flatMap(marksOfPost))
      return { items: Data?.List, count: Data?.Count, isLast: (Data?.List?.length ?? 0) < postsPerPage }
    },
    ({ PostID }) => PostID,
    { isListed }
  )
  const { items } = list
  followChanges(items, list.remove)

  async function getWhole(PostID: number): Promise<PostDetail | undefined> {
    const [post, comments] = await Promise.all([
      unlessRefused(getPost({ PostID })),
      unlessRefused(getComments({ PostID, PageID: 1, PageSize: 2 }))
    ])
    const Detail = post?.Data?.Detail
    if (!Detail) return undefined
    return {
      ...Detail,
      PublishShowTime: Detail.ShowTime,
      PostCommentList: comments?.Data?.List ?? Detail.PostCommentList
    }
  }
  const placeOf = (PostID: number) => items.value.findIndex(post => post.PostID === PostID)
  /** What has changed elsewhere, until it has been read anew. */
  const changed = new Set<number>()
  const readChanged = newestOnly(
    () =>
      Promise.all(
        [...changed].map(async PostID => ({
          PostID,
          post: await marked(getWhole(PostID), post => post && marksOfPost(post))
        }))
      ),
    read => {
      for (const { PostID, post } of read) {
        changed.delete(PostID)
        if (post && placeOf(PostID) >= 0) items.value[placeOf(PostID)] = post
      }
    }
  )
  watch(
    () => state.refreshList,
    post => {
      if (post && placeOf(Number(post.id)) >= 0) changed.add(Number(post.id))
    },
    { flush: 'sync' }
  )
  onShow(() => {
    if (state.refreshList) setState('refreshList', null)
    // The posts that are here show it already.
    if (state.followShare && items.value.length) setState('followShare', null)
    if (changed.size) void readChanged()
  })
  // An author who is no longer blocked has his posts back.
  onReturn(() => {
    if (getStorage('IsBlockFun')) void list.refresh()
  })

  return list
}
