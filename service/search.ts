import { clearSearchHistory, getSearchHistory, reportHistorySearch, syncSearchHistory, type SearchHistoryEntry } from '../src/api/search'
import { answer, page, refuse } from './host/answer'
import { perWorld, type World } from './host/world'

const histories = perWorld(() => new Map<number, SearchHistoryEntry[]>([[1001, [
  { MemberTagID: 1, Tag: '番茄晚疫病', SearchTime: '2026-12-20 19:12:40' },
  { MemberTagID: 2, Tag: '滴灌带', SearchTime: '2026-12-18 07:45:02' },
  { MemberTagID: 3, Tag: '黄瓜霜霉病怎么治', SearchTime: '2026-12-11 20:30:11' }
]]]))

/** What a member searched for, newest first, each word once. The goods search has the same history. */
const searchHistory = (world: World, MemberID: number) => histories(world).get(MemberID) ?? []

function rememberSearches(world: World, MemberID: number, entries: SearchHistoryEntry[]): void {
  const all = [...entries, ...searchHistory(world, MemberID)]
  const merged = all.filter(({ Tag }, place) => all.findIndex(entry => entry.Tag === Tag) === place)
  histories(world).set(MemberID, merged.map((entry, index) => ({ ...entry, MemberTagID: entry.MemberTagID ?? Date.now() + index })))
}

answer(getSearchHistory, ({ PageID, PageSize }, { world, member }) => ({ List: page(searchHistory(world, member.MemberID), PageID, PageSize) }))
answer(syncSearchHistory, ({ TagList }, { world, member }) => rememberSearches(world, member.MemberID, TagList))
answer(clearSearchHistory, (_params, { world, member }) => { histories(world).delete(member.MemberID) })
answer(reportHistorySearch, ({ MemberTagID }, { world, member }) => {
  if (!searchHistory(world, member.MemberID).some(entry => entry.MemberTagID === Number(MemberTagID))) throw refuse('搜索记录不存在')
})
