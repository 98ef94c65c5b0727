import { computed, ref } from 'vue'
import type { Reply } from '../../api/action'
import { reportPosition, startMedia, type FollowingPosts } from '../../api/posts/lesson'
import { getListedPost, type PostContentItem, type PostDetail } from '../../api/posts/post'
import { state } from '../../store'
import { usePagedList, type ListPage } from '../use-paged-list'
import { marked } from '../use-toggle'
import { marksOfPost } from './marks'
import { followChanges } from './use-post-list'

type Ask = (after: number | '') => Promise<Reply<FollowingPosts>>

/** Loads the posts after the post `after`. */
export async function postsAfter(ask: Ask, after: number | ''): Promise<ListPage<PostDetail>> {
  const triedPositions = new Set<number | ''>()
  for (;;) {
    const { Data } = await ask(after)
    const next = Data?.LastPostID
    triedPositions.add(after)
    if (Data?.List?.length || !next || triedPositions.has(next)) return { items: Data?.List }
    // An empty page may contain the position at which the list continues.
    after = next
  }
}

interface PlayerList {
  /** By default only an empty page ends the list. */
  pageSize?: number
  getPost?: (post: { PostID: number }) => ReturnType<typeof getListedPost>
  /** returns true if the service's list still contains the post: only then the next posts can be requested after it */
  isListed?: (post: PostDetail) => boolean
}

/** The posts in a player: the opened one, and then those that `ask` loads after it. */
export function usePlayerPosts(
  ask: Ask,
  { pageSize = 1, getPost = getListedPost, isListed = () => true }: PlayerList = {}
) {
  let opened = 0
  async function openedPost(): Promise<ListPage<PostDetail>> {
    const { Data } = await getPost({ PostID: opened })
    return { items: Data?.Detail && [Data.Detail], isLast: false }
  }
  const {
    items: dataList,
    isLoadOk,
    isLoading,
    foot,
    loadNext,
    restart
  } = usePagedList<PostDetail>(
    async (): Promise<ListPage<PostDetail>> => {
      const after = dataList.value.findLast(isListed)?.PostID ?? opened
      return marked(isLoadOk.value ? postsAfter(ask, after) : openedPost(), ({ items }) => items?.flatMap(marksOfPost))
    },
    ({ PostID }) => PostID,
    { pageSize }
  )
  /** id of the current post; 0 means the first one */
  const currentID = ref(0)
  /** position of the current post */
  const dataLength = computed({
    get: () =>
      Math.max(
        0,
        dataList.value.findIndex(({ PostID }) => PostID === currentID.value)
      ),
    set(index) {
      currentID.value = dataList.value[index]?.PostID ?? 0
    }
  })
  const current = computed<PostDetail | undefined>(() => dataList.value[dataLength.value])

  followChanges(dataList, match => {
    const shown = current.value
    const kept = dataList.value.filter(post => !match(post))
    // Set the current post first: if its id were no longer in the list, the first post would start.
    const next = dataList.value.slice(dataLength.value).find(post => !match(post)) ?? kept.at(-1)
    if (next) currentID.value = next.PostID
    dataList.value = kept
    if (shown && match(shown)) void loadNext()
  })

  /** Opens the player at a post, and then loads the next ones. */
  async function openAt(PostID: number): Promise<void> {
    opened = PostID
    const arrival = restart()
    dataLength.value = 0
    await arrival
    if (opened === PostID && dataList.value.length) void loadNext()
  }
  /** Loads more posts if the current one is near the end. Call it when the user moves to another post. */
  function lookAhead(): void {
    if (dataLength.value >= dataList.value.length - 2) void loadNext()
  }
  return { dataList, dataLength, current, isLoading, foot, loadNext, lookAhead, openAt }
}

/**
 * Reports the member's position in each lesson to the service. Does nothing for guests, and ignores errors. Without
 * `countsPlays`, starting a lesson does not count as a play. `recordOf` returns the record that stores the position.
 */
export function usePositions(
  itemOf: (post: PostDetail) => PostContentItem | undefined,
  countsPlays = true,
  recordOf = (post: PostDetail): { MediaPlayPosition: number } => post
) {
  /** lessons that have been played since their last report */
  const played = new Set<number>()

  function started(post: PostDetail, isCounted: boolean, MediaPlayPosition: number | '' = ''): void {
    const item = itemOf(post)
    if (!state.MemberID || !item) return
    const position = { PostContentID: item.PostContentID, PostID: post.PostID, MediaPlayPosition }
    void (
      countsPlays
        ? startMedia({ ...position, IsNeedAddPostPlayCount: isCounted ? '1' : '0' })
        : reportPosition(position)
    ).catch(() => {})
  }
  function reached(post: PostDetail, seconds: number): void {
    recordOf(post).MediaPlayPosition = Math.floor(seconds)
    played.add(post.PostID)
  }
  function report(post: PostDetail | undefined): void {
    const item = post && itemOf(post)
    if (!item || !played.delete(post.PostID) || !state.MemberID) return
    void reportPosition({
      PostContentID: item.PostContentID,
      PostID: post.PostID,
      MediaPlayPosition: recordOf(post).MediaPlayPosition
    }).catch(() => {})
  }
  return { started, reached, report }
}
