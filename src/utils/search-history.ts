import { syncSearchHistory, type SearchHistoryEntry } from '../api/search'
import { getStorage, removeStorage, setStorage } from '../platform/storage'
import { $formatDateTimeS } from './dates'

/** What a guest searched for, newest first: the post search and the goods search share it until he signs in. */
const entryName = 'historyList'

export const guestHistory = () => getStorage<SearchHistoryEntry[]>(entryName) ?? []
export const clearGuestHistory = () => removeStorage(entryName)

/** The history with this word in front, as searched for now. */
export function withSearch(history: SearchHistoryEntry[], Tag: string): SearchHistoryEntry[] {
  return [{ Tag, SearchTime: $formatDateTimeS(Date.now()) }, ...history.filter(entry => entry.Tag !== Tag)]
}

export function rememberGuestSearch(keyword: string): SearchHistoryEntry[] {
  const history = withSearch(guestHistory(), keyword)
  setStorage(entryName, history)
  return history
}

/** After signing in, the service keeps the guest's history; a failed upload leaves it for the next time. */
export async function uploadGuestHistory(): Promise<void> {
  const TagList = guestHistory()
  if (!TagList.length) return
  const { Status } = await syncSearchHistory({ TagList })
  if (Status === 'Success') clearGuestHistory()
}
