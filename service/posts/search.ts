import {
  clearGoodsSearchHistory,
  clearSearchHistory,
  getGoodsSearchHistory,
  getHotKeywords,
  getSearchHistory,
  reportHistorySearch,
  reportHotSearch,
  syncSearchHistory,
  type SearchHistoryEntry
} from '../../src/api/posts/search'
import { answer, page, refuse } from '../host/answer'
import { perWorld, type World } from '../host/world'

const histories = perWorld(
  () =>
    new Map<number, SearchHistoryEntry[]>([
      [
        1001,
        [
          { MemberTagID: 1, Tag: '番茄晚疫病', SearchTime: '2026-12-20 19:12:40' },
          { MemberTagID: 2, Tag: '滴灌带', SearchTime: '2026-12-18 07:45:02' },
          { MemberTagID: 3, Tag: '霜霉病', SearchTime: '2026-12-11 20:30:11' }
        ]
      ]
    ])
)

/** The search terms of a member, newest first, without duplicates. The item search uses the same history. */
const searchHistory = (world: World, MemberID: number) => histories(world).get(MemberID) ?? []

function rememberSearches(world: World, MemberID: number, entries: SearchHistoryEntry[]): void {
  const all = [...entries, ...searchHistory(world, MemberID)]
  const merged = all.filter(({ Tag }, place) => all.findIndex(entry => entry.Tag === Tag) === place)
  histories(world).set(
    MemberID,
    merged.map((entry, index) => ({ ...entry, MemberTagID: entry.MemberTagID ?? Date.now() + index }))
  )
}

for (const history of [getSearchHistory, getGoodsSearchHistory])
  answer(history, ({ PageID, PageSize }, { world, member }) => ({
    List: page(searchHistory(world, member.MemberID), PageID, PageSize)
  }))
answer(syncSearchHistory, ({ TagList }, { world, member }) => rememberSearches(world, member.MemberID, TagList))
for (const clear of [clearSearchHistory, clearGoodsSearchHistory])
  answer(clear, (_params, { world, member }) => {
    histories(world).delete(member.MemberID)
  })
answer(reportHistorySearch, ({ MemberTagID }, { world, member }) => {
  if (!searchHistory(world, member.MemberID).some(entry => entry.MemberTagID === Number(MemberTagID)))
    throw refuse('搜索记录不存在')
})

const hotKeywords = ['水溶肥', '番茄种子', '地膜', '吡虫啉', '滴灌带', '修枝剪', '磷酸二氢钾', '诱虫板'].map(
  (Keyword, index) => ({ Keyword, RecommendKeywordID: index + 1 })
)
answer(getHotKeywords, ({ PageID, PageSize }) => ({ List: page(hotKeywords, PageID, PageSize) }))
answer(reportHotSearch, () => {})
