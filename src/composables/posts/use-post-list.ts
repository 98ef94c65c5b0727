import { onUnmounted, watch, type Ref } from 'vue'
import {
  blockPosts,
  getComments,
  getListedPost,
  type Block,
  type PostDetail,
  type PostPage
} from '../../api/posts/post'
import { onShow } from '../../platform/page-life'
import { setState, state } from '../../store'
import { Toast } from '../../utils/dialog-helpers'
import { usePagedList, type ListPage } from '../use-paged-list'
import { keepMarks, knowFollow } from '../use-toggle'

export const postsPerPage = 10

/** Every list of posts that is open, whether it is on top or not. */
const openLists = new Set<(blocked: Block) => void>()

/** The member no longer wants to see a post, or an author: it leaves every list at once. */
export async function blockFromLists(what: Block): Promise<void> {
  await blockPosts(what)
  for (const drop of openLists) drop(what)
  Toast('屏蔽成功')
}

/** A list of posts that is open takes in at once whom the member follows, and drops what he blocks. */
export function followChanges(items: Ref<PostDetail[]>, remove: (match: (post: PostDetail) => boolean) => void): void {
  const drop = ({ BlockTypeID, SourceID }: Block) =>
    remove(post => SourceID === (BlockTypeID === 1 ? post.PostID : post.MemberID))
  openLists.add(drop)
  onUnmounted(() => openLists.delete(drop))

  showFollows(() => items.value)
}

/** Whoever is shown here shows at once that the member follows him, wherever that was changed. */
export function showFollows(entries: () => (Pick<PostDetail, 'MemberID' | 'IsFollowed'> | undefined)[]): void {
  watch(
    () => state.followShare,
    followed => {
      for (const entry of entries())
        if (followed && entry?.MemberID === Number(followed.id)) entry.IsFollowed = Number(followed.type) ? 1 : 0
    },
    { flush: 'sync' }
  )
}

/**
 * Posts, page by page. What changes elsewhere while the list is open shows in it: a follow and a block at once, a post
 * that was liked or commented on when the person comes back. `getPost` loads such a post again.
 */
export function usePostList(
  loadPage: (PageID: number) => Promise<{ Data?: PostPage }>,
  getPost: typeof getListedPost = getListedPost
) {
  /** What was there before the list began anew. */
  let left: PostDetail[] = []
  const list = usePagedList<PostDetail>(
    async (PageID): Promise<ListPage<PostDetail>> => {
      const since = performance.now()
      const { Data } = await loadPage(PageID)
      const posts = (Data?.List ?? []).map(post => keepMarks(post, () => [...items.value, ...left], since))
      for (const post of posts) knowFollow(post, since)
      return { items: posts, count: Data?.Count, isLast: posts.length < postsPerPage }
    },
    ({ PostID }) => PostID
  )
  const { items } = list
  watch(
    items,
    (_now, before) => {
      if (before.length) left = before
    },
    { flush: 'sync' }
  )

  followChanges(items, list.remove)

  async function refreshPost(PostID: number): Promise<void> {
    const findPlace = () => items.value.findIndex(post => post.PostID === PostID)
    if (findPlace() < 0) return
    const { Data } = await getPost({ PostID })
    const place = findPlace()
    if (!Data?.Detail || place < 0) return
    items.value[place] = { ...Data.Detail, PublishShowTime: Data.Detail.ShowTime }
    const post = items.value[place]
    const comments = await getComments({ PostID, PageID: 1, PageSize: 2 })
    post.PostCommentList = comments.Data?.List ?? []
  }

  const changed = new Set<number>()
  watch(
    () => state.refreshList,
    post => {
      if (post) changed.add(Number(post.id))
    },
    { flush: 'sync', immediate: true }
  )
  onShow(() => {
    if (state.refreshList) setState('refreshList', null)
    if (state.followShare) setState('followShare', null)
    for (const PostID of changed) void refreshPost(PostID)
    changed.clear()
  })

  return { ...list, refreshPost }
}
