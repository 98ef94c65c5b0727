import { computed, ref, shallowRef } from 'vue'
import {
  getRecommendShowCategoryList,
  getShowCategoryGoodsList,
  type GoodsAttributeFilter,
  type GoodsListEntry,
  type ShowCategory
} from '../../api/goods/goods'
import { usePagedList, type ListPage, type PageQuery } from '../../composables/use-paged-list'
import { scrollPageTo } from '../../platform/pages'
import { newestOnly } from '../../composables/newest-only'

const mallCategory = '1091'
const everything: ShowCategory = { ShowCategoryID: '', CategoryName: '全部' }

/** The mall's categories, and the items of the chosen one. */
export function useShelves() {
  const TabList = ref([everything])
  const chosen = shallowRef(everything)
  const currentIndex = computed(() =>
    TabList.value.findIndex(({ ShowCategoryID }) => String(ShowCategoryID) === String(chosen.value.ShowCategoryID))
  )

  /** The filters from the first reply. The service expects them in each further request. */
  let goodsAttribute: GoodsAttributeFilter[] = []
  async function loadPage(page: PageQuery): Promise<ListPage<GoodsListEntry>> {
    const { ShowCategoryID, PromotionID } = chosen.value
    const { Data } = await getShowCategoryGoodsList({
      PromotionID: PromotionID ?? '',
      ShowCategoryID,
      ...page,
      SortField: 'SortID',
      SortWay: '',
      MinSalePrice: '',
      MaxSalePrice: '',
      BrandID: [],
      GoodsID: [],
      GoodsAttribute: goodsAttribute
    })
    if (!goodsAttribute.length)
      goodsAttribute = (Data.FilterList?.GoodsAttribute ?? []).map(filter => ({
        ...filter,
        AttributeValue: [],
        length: 6
      }))
    return { items: Data.GoodsList, count: Data.GoodsCount }
  }
  const goods = usePagedList(loadPage, ({ GoodsID }) => GoodsID)

  function choose(category: ShowCategory): Promise<void> {
    chosen.value = category
    scrollPageTo(0)
    return goods.restart()
  }

  const getTypeList = newestOnly(
    () => getRecommendShowCategoryList({ ShowCategoryID: mallCategory }),
    ({ Data }) => {
      TabList.value = [everything, ...(Data.ShowCategoryList ?? [])]
      if (currentIndex.value >= 0) return
      chosen.value = everything
      void goods.restart()
    }
  )

  /**
   * Runs when the mall is shown. With `again` the items are reloaded and the category stays; otherwise a visit to another
   * screen (`hasLeft`) selects "全部".
   */
  async function refresh(again: boolean, hasLeft: boolean): Promise<void> {
    if (!goods.isLoadOk.value) await goods.reload()
    else if (again) await goods.refresh()
    else if (hasLeft && currentIndex.value > 0) await choose(everything)
  }

  return {
    ...goods,
    TabList,
    currentIndex,
    choose,
    getTypeList,
    refresh
  }
}
