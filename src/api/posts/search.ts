import { action, repeatable } from '../action'

export interface SearchHistoryEntry {
  Tag: string
  SearchTime: string
  /** only in entries from the service */
  MemberTagID?: number
}
export const getSearchHistory = repeatable<{ PageID: number; PageSize: number }, { List: SearchHistoryEntry[] }>(
  'share/v1/share',
  'quelmora.searchhistory.list.get'
)
/** Adds searches to the member's history. */
export const syncSearchHistory = action<{ TagList: SearchHistoryEntry[] }>(
  'share/v1/share',
  'quelmora.clienthistory.sync.query'
)
export const clearSearchHistory = action('share/v1/share', 'quelmora.memberhistory.clear.query')
/** Reports that the member has searched for a history entry again. */
export const reportHistorySearch = repeatable<{ MemberTagID: number }>(
  'sharemall/v1/goodssearch',
  'tarvex.history.search.query'
)

// The item search uses the same history through different actions.
export const getGoodsSearchHistory = repeatable<{ PageID: number; PageSize: number }, { List: SearchHistoryEntry[] }>(
  'sharemall/v1/goodssearch',
  'tarvex.searchhistory.list.get'
)
export const clearGoodsSearchHistory = action('sharemall/v1/goodssearch', 'tarvex.memberhistory.clear.query')

export interface HotKeyword {
  Keyword: string
  RecommendKeywordID: number
}
export const getHotKeywords = repeatable<{ PageID: number; PageSize: number }, { List: HotKeyword[] }>(
  'sharemall/v1/goodssearch',
  'tarvex.goodssearch.list.get'
)
export const reportHotSearch = repeatable<{ RecommendKeywordID: number }>(
  'sharemall/v1/goodssearch',
  'tarvex.hotword.search.query'
)
