import { computed, ref } from 'vue'
import type { TopicPage, TopicQuery } from '../../api/orders/mass'
import type { ActivityEntry, PromotionTopic } from '../../api/goods/promotion'
import { usePagedList } from '../../composables/use-paged-list'
import { onLoad, onPullDown, onReachBottom, onReturn, onShare, thisPage } from '../../platform/page-life'
import { scrollPageTo } from '../../platform/pages'
import { readRecord, routeText } from '../../platform/route-text'
import { getStorage, setStorage } from '../../platform/storage'
import { state } from '../../store'
import { attachment } from '../../utils/pictures'

type Category = NonNullable<PromotionTopic['CategoryList']>[number]

/** Returns the topic from the screen's query, or the stored one with the query's `PromotionID`. */
export function readTopic(PromotionTypeID: number): Partial<PromotionTopic> {
  const { pageParams, PromotionID } = thisPage().options
  if (pageParams) return readRecord<PromotionTopic>(pageParams)
  const stored = getStorage<ActivityEntry[]>('currentActivityList')
  const entry = Array.isArray(stored)
    ? stored.find(each => Number(each.PromotionTypeID) === PromotionTypeID)
    : undefined
  return entry?.PromotionList?.find(topic => String(topic.PromotionID) === PromotionID) ?? {}
}

/**
 * The logic of a campaign screen: rules, search, categories and the list of items. `ruleEntry` is the storage entry that
 * remembers that the rules have been shown once; `apply` receives each loaded page.
 */
export function useTopic<Entry, Page extends TopicPage<Entry>>(
  PromotionTypeID: 14 | 15,
  ruleEntry: string,
  loadPage: (query: TopicQuery, category?: Category) => Promise<{ Data: Page }>,
  keyOf: (entry: Entry) => unknown,
  apply: (page: Page) => void = () => {}
) {
  const page = thisPage()
  const topic = readTopic(PromotionTypeID)
  const colour = topic.MasterColor || state.MasterColor
  const PromotionID = topic.PromotionID ?? ''
  const TabList = [
    { MenuName: '全部' },
    ...(topic.CategoryList ?? []).map(category => ({
      MenuName: category.CategoryName,
      iconImg: category.iconImg,
      category
    }))
  ] as { MenuName: string; iconImg?: string; category?: Category }[]
  const currentIndex = ref(0)
  const Keyword = ref('')
  const showActivity = ref(false)

  let GoodsAttribute: object[] = []
  const list = usePagedList<Entry>(
    async (query, searched) => {
      const { Data } = await loadPage(
        {
          PromotionID,
          Keyword: searched,
          ...query,
          SortField: 'SortID',
          SortWay: '',
          MinSalePrice: '',
          MaxSalePrice: '',
          BrandID: [],
          GoodsAttribute
        },
        TabList[currentIndex.value]?.category
      )
      if (!GoodsAttribute.length)
        GoodsAttribute = (Data.FilterList?.GoodsAttribute ?? []).map(attribute => ({
          ...attribute,
          AttributeValue: [],
          ...(PromotionTypeID === 14 && { length: 6 })
        }))
      apply(Data)
      return { items: Data.GoodsList, count: Data.GoodsCount }
    },
    keyOf,
    { pageSize: 50, typed: Keyword }
  )

  function showTab(tab: number): Promise<void> {
    currentIndex.value = tab
    scrollPageTo(0)
    return list.restart()
  }

  onLoad(() => {
    if (!getStorage(ruleEntry) && topic.IsRulePopup === 1 && topic.RuleDetailImagePath) {
      setStorage(ruleEntry, true)
      showActivity.value = true
    }
    return list.loadNext()
  })
  // On return from another screen the first tab, with all items, is selected again.
  onReturn(hasLeft => {
    if (!hasLeft || !currentIndex.value) return void list.refresh()
    currentIndex.value = 0
    void list.restart()
  })
  page.on('fresh', list.refresh)
  onPullDown(list.reload)
  onReachBottom(list.loadNext)
  onShare(() => ({
    title: topic.TopicTitle ?? '',
    path: routeText(page.route, { pageParams: topic, PromotionID }),
    imageUrl: attachment(topic.MasterImagePath)
  }))

  return {
    topic,
    colour,
    PromotionID,
    TabList,
    currentIndex,
    Keyword,
    showActivity,
    list,
    isLoading: computed(() => !list.isLoadOk.value && !list.foot.value.retry),
    search: () => showTab(0),
    changeTab: showTab
  }
}
export type Topic = Pick<
  ReturnType<typeof useTopic>,
  'topic' | 'colour' | 'TabList' | 'currentIndex' | 'Keyword' | 'showActivity' | 'isLoading' | 'search' | 'changeTab'
>
