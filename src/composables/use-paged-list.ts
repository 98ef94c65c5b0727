import { computed, nextTick, onScopeDispose, ref, type Ref } from 'vue'
import { TransportError } from '../platform/network'
import { thisPage } from '../platform/page-life'
import { quietly } from '../request'

/** The fields that ask the service for a page. */
export interface PageQuery {
  PageID: number
  PageSize: number
}

/**
 * An empty page ends every list. A list with a `count` also ends when that many entries are loaded; a list without one ends
 * with a page that is shorter than `PageSize`.
 */
export interface ListPage<Item> {
  /** `null` and `undefined` count as an empty page */
  items: Item[] | null | undefined
  /** length of the whole list; leave the field out if the service may mean this page alone */
  count?: number | string | null
  /** Only for lists with another rule. `false`: only an empty page ends the list. */
  isLast?: boolean
}

interface Habits<Item> {
  pageSize?: number
  /** Text of the search box. Further pages are loaded with the text that the first page was searched with. */
  typed?: Ref<string>
  /** Returns false for an entry that is still shown but no longer in the service's list, such as an unfollowed teacher. */
  isListed?: (item: Item) => unknown
}

/**
 * A list that is loaded page by page.
 *
 * - One load runs at a time. A reload replaces it, and its late result is dropped.
 * - A page that fails for lack of network is loaded again automatically.
 * - With `keyOf`, duplicates and entries without a key are left out: pages overlap when the service's list has changed.
 * - `foot` holds the props of `ListFoot`, the line below the list.
 */
export function usePagedList<Item>(
  loadPage: (page: PageQuery, searched: string) => Promise<ListPage<Item>>,
  keyOf?: (item: Item) => unknown,
  { pageSize = 10, typed = ref(''), isListed = () => true }: Habits<Item> = {}
) {
  const screen = thisPage()
  const items = ref([]) as Ref<Item[]>
  const count = ref(0)
  /** True once the first page has been loaded. */
  const isLoadOk = ref(false)
  const isLoading = ref(false)
  /** What failed to load: the whole list or the next page. */
  const failedPart = ref<'list' | 'next'>()
  /** True when all pages are loaded. */
  const noMoreData = ref(false)
  const countListed = (entries: Item[]) => entries.filter(isListed).length
  /** Places in the loaded pages that have no entry in `items`: duplicates, missing records, the end of a short page. */
  let unseen = 0
  /** How many entries of the service's list have been loaded. Removing an entry moves the following ones up by one. */
  const reached = () => Math.max(0, countListed(items.value) + unseen)
  /** Entries removed while a page is loading: that page may still contain them. */
  let removals: ((item: Item) => boolean)[] = []
  /** The search text that the shown entries belong to. */
  let searched = typed.value
  let run = 0
  /** Errors since the last successful load. */
  const failures: unknown[] = []

  /** Loads a failed page again, without messages. */
  const again = () => quietly(loadNext)
  onScopeDispose(() => {
    run = -1
    screen.forget(again)
  })

  /** Loads the pages `first` to `last`. With `replaces` they replace the list, otherwise they are appended. */
  async function load(first: number, last: number, replaces: boolean): Promise<void> {
    if (run < 0) return
    const current = ++run
    removals = []
    const listedBefore = replaces ? 0 : countListed(items.value)
    const text = replaces ? typed.value : searched
    isLoading.value = true
    failedPart.value = undefined
    screen.forget(again)
    try {
      const pages = await Promise.all(
        Array.from({ length: last - first + 1 }, (_page, index) =>
          loadPage({ PageID: first + index, PageSize: pageSize }, text)
        )
      )
      if (current !== run) return
      searched = text
      const end = pages.at(-1)!
      const shown = replaces ? [] : items.value
      const added = onlyNew(
        pages.flatMap(page => (Array.isArray(page.items) ? page.items : [])),
        shown
      )
      unseen = last * pageSize - listedBefore - countListed(added)
      items.value = [...shown, ...added.filter(item => !removals.some(match => match(item)))]
      count.value = parseInt(String(end.count)) || 0
      const length = end.items?.length ?? 0
      const isEnd = 'count' in end ? countListed(items.value) === count.value : length < pageSize
      noMoreData.value = !length || (end.isLast ?? isEnd)
      isLoadOk.value = true
      for (const failure of failures.splice(0)) screen.recover(failure)
    } catch (error) {
      // A newer load has replaced this one.
      if (current !== run) return
      failures.push(error)
      failedPart.value = replaces ? 'list' : 'next'
      if (error instanceof TransportError) screen.readLater(again)
      throw error
    } finally {
      if (current === run) isLoading.value = false
    }
    if (removals.length) void refill()
  }

  /** Returns nothing if `keyOf` throws because a nested record is missing. */
  function keyOrNone(item: Item): unknown {
    try {
      return keyOf!(item)
    } catch {
      return undefined
    }
  }
  function onlyNew(added: Item[], shown: Item[]): Item[] {
    const entries = added.filter(item => item !== null && item !== undefined)
    if (!keyOf) return entries
    const keys = new Set<unknown>([undefined, null, '', ...shown.map(keyOf)])
    return entries.filter(item => {
      const key = keyOrNone(item)
      return !keys.has(key) && keys.add(key)
    })
  }

  /** Loads the next page. Does nothing while a page is loading or when all are loaded. */
  async function loadNext(): Promise<void> {
    if (isLoading.value) return
    // The reload failed: reload the list before adding pages to the old one.
    if (!isLoadOk.value || failedPart.value === 'list') return refresh()
    if (noMoreData.value) return
    const page = Math.floor(reached() / pageSize) + 1
    await load(page, page, false)
  }

  /** Reloads the first page. The old entries stay until it arrives. */
  const reload = () => load(1, 1, true)

  /** Reloads all shown pages, so that the scroll position stays valid. */
  const refresh = () => load(1, Math.ceil(reached() / pageSize) || 1, true)

  /** Clears the list and loads the first page: for another tab or filter. */
  function restart(): Promise<void> {
    items.value = []
    isLoadOk.value = noMoreData.value = false
    return reload()
  }

  /** Removes entries that are no longer in the service's list. */
  function remove(match: (item: Item) => boolean): void {
    const { length } = items.value
    items.value = items.value.filter(item => !match(item))
    removals.push(match)
    if (items.value.length < length) void refill()
  }

  /** Loads the next page if the remaining entries no longer fill the screen: there would be nothing to scroll. */
  async function refill(): Promise<void> {
    if (items.value.length >= pageSize) return
    await nextTick()
    const { scrollHeight = 0, clientHeight = 0 } = screen.element ?? {}
    if (!items.value.length || scrollHeight <= clientHeight) await loadNext()
  }

  return {
    items,
    count,
    isLoadOk,
    isLoading,
    noMoreData,
    searched: () => searched,
    loadNext,
    reload,
    refresh,
    restart,
    remove,
    isEmpty: computed(() => isLoadOk.value && noMoreData.value && !items.value.length),
    foot: computed(() => ({
      isLoading: isLoading.value,
      noMoreData: noMoreData.value && items.value.length > 0,
      retry: failedPart.value && loadNext
    }))
  }
}
