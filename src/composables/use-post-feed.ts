import { computed, ref } from 'vue'
import type { CropCategory } from '../api/category'
import { getComments, getListedPost, getPostMenus, getPosts, type FeedFilter, type PostMenu, type PostQuery } from '../api/post'
import { onLoad, onReachBottom, onShow, scrollPageTo } from '../platform/pages'
import { getStorage, setStorage } from '../platform/storage'
import { setState, state } from '../store'
import { flipLike } from '../utils/likes'
import { newestOnly } from '../utils/newest'
import { $getNotReadCount } from '../utils/unread'
import { usePagedList } from './use-paged-list'

const pageSize = 10

/**
 * The menus of the feed and the posts of the chosen one, which `filter` names. Each time the screen is shown it takes
 * over what other screens have changed. `narrow` gives what the request for posts says beside the filter.
 */
export function usePostFeed(filter: FeedFilter, narrow: () => Partial<PostQuery> = () => ({})) {
  const MenuList = ref<PostMenu[]>([])
  const currentIndex = computed(() => Math.max(0, MenuList.value.findIndex(({ Menu }) => Menu === filter.ShareType)))
  const getTabsList = newestOnly(() => getPostMenus({ ShareType: filter.ShareType, RecommendType: filter.RecommendType }), ({ Data }) => {
    if (Data?.MenuList) MenuList.value = Data.MenuList.filter(({ IsShow }) => Number(IsShow) === 1)
  })

  const KnowledgeCategoryList = ref<CropCategory[]>([])
  const posts = usePagedList(async PageID => {
    const { Data } = await getPosts({ PageID, PageSize: pageSize, Keywords: '', ...filter, ...narrow() })
    if (Data?.KnowledgeCategoryList) KnowledgeCategoryList.value = Data.KnowledgeCategoryList
    return { items: Data?.List, isLast: (Data?.List?.length ?? 0) < pageSize }
  }, ({ PostID }) => PostID)

  /** Shows the posts of another menu or filter. */
  function restart(changed: Partial<FeedFilter> = {}): void {
    Object.assign(filter, changed)
    scrollPageTo(0)
    void posts.restart()
  }

  function changeFun({ Menu }: PostMenu): void {
    if (Menu === filter.ShareType) return
    restart({ ShareType: Menu, RecommendType: 'all' })
    // The service takes the dot away from a menu that has been opened.
    if (MenuList.value.some(({ IsNotice }) => Number(IsNotice) === 1)) void getTabsList()
  }

  /** A post that has changed on another screen is loaded again. */
  async function refreshPost(PostID: number): Promise<void> {
    const findPlace = () => posts.items.value.findIndex(post => post.PostID === PostID)
    if (findPlace() < 0) return
    const { Data } = await getListedPost({ PostID })
    const place = findPlace()
    if (!Data?.Detail || place < 0) return
    posts.items.value[place] = { ...Data.Detail, PublishShowTime: Data.Detail.ShowTime }
    const post = posts.items.value[place]
    const comments = await getComments({ PostID, PageID: 1, PageSize: 2 })
    post.PostCommentList = comments.Data?.List ?? []
  }

  onLoad(() => Promise.all([getTabsList(), posts.loadNext()]))
  onReachBottom(posts.loadNext)
  onShow(() => {
    if (state.shareTab === 'follow') {
      setState('shareTab', null)
      restart({ ShareType: 'follow', RecommendType: 'all' })
      void getTabsList()
    } else {
      if (getStorage('IsBlockFun')) void posts.reload()
      if (MenuList.value.length) void getTabsList()
    }
    setStorage('IsBlockFun', false)

    const { refreshList, followShare } = state
    if (refreshList) {
      setState('refreshList', null)
      void refreshPost(Number(refreshList.id))
    }
    if (followShare && posts.items.value.length) {
      setState('followShare', null)
      for (const post of posts.items.value) if (post.MemberID === Number(followShare.id)) post.IsFollowed = Number(followShare.type) ? 1 : 0
    }
    void $getNotReadCount()
  })

  return {
    MenuList, currentIndex, changeFun, KnowledgeCategoryList, ...posts, restart,
    refresh: () => Promise.allSettled([getTabsList(), posts.reload()]),
    changeRefresh({ index }: { index: number }): void { flipLike(posts.items.value[index]!) }
  }
}
