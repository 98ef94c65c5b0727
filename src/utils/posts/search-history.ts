import { getSearchHistory, syncSearchHistory, type SearchHistoryEntry } from '../../api/posts/search'
import { now } from '../../platform/clock'
import { getStorage, removeStorage, setStorage } from '../../platform/storage'
import { state } from '../../store'
import { $formatDateTimeS } from '../dates'

/** What a guest searched for, newest first: the post search and the goods search share it until he signs in. */
const entryName = 'historyList'

export const guestHistory = () => getStorage<SearchHistoryEntry[]>(entryName) ?? []
export const clearGuestHistory = () => removeStorage(entryName)

/** The history with this word in front, as searched for now. */
export function withSearch(history: SearchHistoryEntry[], Tag: string): SearchHistoryEntry[] {
  return [{ Tag, SearchTime: $formatDateTimeS(now()) }, ...history.filter(entry => entry.Tag !== Tag)]
}

export function rememberGuestSearch(keyword: string): SearchHistoryEntry[] {
  const history = withSearch(guestHistory(), keyword)
  setStorage(entryName, history)
  return history
}

/** What the person has searched for: a guest's is on the phone, a member's with the service. */
export async function loadSearchHistory(): Promise<SearchHistoryEntry[]> {
  if (!state.MemberID) return guestHistory()
  // He may just have signed in.
  await uploadGuestHistory().catch(() => {})
  return (await getSearchHistory({ PageID: 1, PageSize: 24 })).Data?.List ?? []
}

let uploading: Promise<void> | undefined
/** After signing in, the service keeps the guest's history; a failed upload leaves it for the next time. */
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
