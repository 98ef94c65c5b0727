import { computed, ref } from 'vue'
import type { CropCategory } from '../../api/farm/category'
import { getPostMenus, getPosts, type FeedFilter, type PostMenu, type PostQuery } from '../../api/posts/post'
import { onLoad, onReachBottom, onShow } from '../../platform/page-life'
import { scrollPageTo } from '../../platform/pages'
import { setStorage } from '../../platform/storage'
import { setState, state } from '../../store'
import { newestOnly } from '../newest-only'
import { isStillIn } from '../../utils/posts/feed-filter'
import { $getNotReadCount } from '../../utils/chat/unread'
import { usePostList } from './use-post-list'

/**
 * The menus of the feed, and the posts of the selected menu (`filter.ShareType`). `narrow` returns further fields for the
 * request for posts, `menuQuery` the fields for the request for menus.
 */
export function usePostFeed(
  filter: FeedFilter,
  narrow: () => Partial<PostQuery> = () => ({}),
  menuQuery = (): Partial<FeedFilter> => ({ ShareType: filter.ShareType, RecommendType: filter.RecommendType })
) {
  const MenuList = ref<PostMenu[]>([])
  const currentIndex = computed(() =>
    Math.max(
      0,
      MenuList.value.findIndex(({ Menu }) => Menu === filter.ShareType)
    )
  )
  const getTabsList = newestOnly(
    () => getPostMenus(menuQuery()),
    ({ Data }) => {
      if (Data?.MenuList) MenuList.value = Data.MenuList.filter(({ IsShow }) => IsShow === 1)
    }
  )

  const KnowledgeCategoryList = ref<CropCategory[]>([])
  const posts = usePostList(
    async page => {
      const { Data } = await getPosts({ ...page, Keywords: '', ...filter, ...narrow() })
      if (Data?.KnowledgeCategoryList) KnowledgeCategoryList.value = Data.KnowledgeCategoryList
      // Ignore the count: the feed ends with a short page.
      return { Data: { List: Data?.List, Count: 0 } }
    },
    { isListed: post => isStillIn(filter.ShareType, post) }
  )

  /** Shows the posts of another menu or filter. */
  function restart(changed: Partial<FeedFilter> = {}): void {
    Object.assign(filter, changed)
    scrollPageTo(0)
    void posts.restart()
  }

  function changeFun({ Menu }: PostMenu): void {
    if (Menu === filter.ShareType) return
    restart({ ShareType: Menu, RecommendType: 'all' })
    // The service removes the dot from an opened menu.
    if (MenuList.value.some(({ IsNotice }) => IsNotice === 1)) void getTabsList()
  }

  onLoad(getTabsList)
  onLoad(posts.loadNext)
  onReachBottom(posts.loadNext)
  onShow(() => {
    if (state.shareTab === 'follow') {
      setState('shareTab', null)
      restart({ ShareType: 'follow', RecommendType: 'all' })
      void getTabsList()
    } else if (MenuList.value.length) void getTabsList()
    setStorage('IsBlockFun', false)
    void $getNotReadCount()
  })

  return {
    MenuList,
    currentIndex,
    changeFun,
    KnowledgeCategoryList,
    ...posts,
    restart,
    refresh: () => Promise.allSettled([getTabsList(), posts.reload()])
  }
}
