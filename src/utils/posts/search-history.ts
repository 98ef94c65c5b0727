import { getSearchHistory, syncSearchHistory, type SearchHistoryEntry } from '../../api/posts/search'
import { now } from '../../platform/clock'
import { getStorage, removeStorage, setStorage } from '../../platform/storage'
import { state } from '../../store'
import { $formatDateTimeS } from '../dates'

/** A guest's search history, newest first. The searches for posts and products share it. */
const entryName = 'historyList'

export const guestHistory = () => getStorage<SearchHistoryEntry[]>(entryName) ?? []
export const clearGuestHistory = () => removeStorage(entryName)

/** Returns the history with this word moved to the front. */
export function withSearch(history: SearchHistoryEntry[], Tag: string): SearchHistoryEntry[] {
  return [{ Tag, SearchTime: $formatDateTimeS(now()) }, ...history.filter(entry => entry.Tag !== Tag)]
}

export function rememberGuestSearch(keyword: string): SearchHistoryEntry[] {
  const history = withSearch(guestHistory(), keyword)
  setStorage(entryName, history)
  return history
}

/** Loads the search history: a guest's from the phone, a member's from the service. */
export async function loadSearchHistory(): Promise<SearchHistoryEntry[]> {
  if (!state.MemberID) return guestHistory()
  // The member may just have signed in.
  await uploadGuestHistory().catch(() => {})
  return (await getSearchHistory({ PageID: 1, PageSize: 24 })).Data?.List ?? []
}

let uploading: Promise<void> | undefined
/** Moves the guest's history to the service after signing in. If that fails, it stays on the phone until the next attempt. */
export function uploadGuestHistory(): Promise<void> {
  uploading ??= upload().finally(() => {
    uploading = undefined
  })
  return uploading
}

async function upload(): Promise<void> {
  const TagList = guestHistory()
  if (!TagList.length) return
  const { Status } = await syncSearchHistory({ TagList })
  if (Status === 'Success') clearGuestHistory()
}
