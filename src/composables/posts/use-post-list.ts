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
import { newestOnly } from '../newest-only'
import { usePagedList, type ListPage, type PageQuery } from '../use-paged-list'
import { marked, showMarks } from '../use-toggle'
import { marksOfPost } from './marks'

/** The lists of posts on all open screens. */
const openLists = new Set<(what: Block) => void>()

/** Removes a deleted or blocked post, or all posts of a blocked author, from the lists on all open screens. */
export function dropFromLists(what: Block): void {
  for (const drop of openLists) drop(what)
}

/** Blocks a post or an author. */
export async function blockFromLists(what: Block): Promise<void> {
  await blockPosts(what)
  dropFromLists(what)
  Toast('屏蔽成功')
}

/** Updates a list when the member likes, follows, deletes or blocks something on any screen. */
export function followChanges(items: Ref<PostDetail[]>, remove: (match: (post: PostDetail) => boolean) => void): void {
  const drop = ({ BlockTypeID, SourceID }: Block) =>
    remove(post => SourceID === (BlockTypeID === 1 ? post.PostID : post.MemberID))
  openLists.add(drop)
  onUnmounted(() => openLists.delete(drop))

  showMarks(() => items.value.flatMap(marksOfPost))
}

/** Returns nothing if the service refuses the request. */
const unlessRefused = <Result>(asked: Promise<Result>) =>
  asked.catch((error: unknown) => {
    if (!(error instanceof RefusedError)) throw error
  })

interface Habits {
  /** loads a post again */
  getPost?: typeof getListedPost
  /** returns false for a post that is still shown but no longer in the service's list */
  isListed?: (post: PostDetail) => unknown
}

/**
 * A list of posts that is loaded page by page. Changes on other screens appear in it: marks and blocks at once, new comments
 * when the user returns.
 */
export function usePostList(
  loadPage: (page: PageQuery) => Promise<{ Data?: PostPage }>,
  { getPost = getListedPost, isListed }: Habits = {}
) {
  const list = usePagedList<PostDetail>(
    async (page): Promise<ListPage<PostDetail>> => {
      const { Data } = await marked(loadPage(page), reply => reply.Data?.List?.flatMap(marksOfPost))
      // Without a count, the list ends with a short page.
      return Data?.Count ? { items: Data.List, count: Data.Count } : { items: Data?.List }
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
  const indexOfPost = (PostID: number) => items.value.findIndex(post => post.PostID === PostID)
  /** Posts that have changed on other screens and must be loaded again. */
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
        if (post && indexOfPost(PostID) >= 0) items.value[indexOfPost(PostID)] = post
      }
    }
  )
  watch(
    () => state.refreshList,
    post => {
      if (post && indexOfPost(Number(post.id)) >= 0) changed.add(Number(post.id))
    },
    { flush: 'sync' }
  )
  onShow(() => {
    if (state.refreshList) setState('refreshList', null)
    // `showMarks` has already updated the posts in this list.
    if (state.followShare && items.value.length) setState('followShare', null)
    if (changed.size) void readChanged()
  })
  // The user may have unblocked an author, whose posts appear again.
  onReturn(() => {
    if (getStorage('IsBlockFun')) void list.refresh()
  })

  return list
}
