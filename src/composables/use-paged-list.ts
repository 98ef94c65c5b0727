import { computed, nextTick, onScopeDispose, ref, type Ref } from 'vue'
import { TransportError } from '../platform/network'
import { thisPage } from '../platform/page-life'
import { quietly } from '../request'

export interface ListPage<Item> {
  /** a missing list counts as empty */
  items: Item[] | null | undefined
  /** how many there are in all, when the service says; a number that may tell of this page alone is no such count */
  count?: number | string | null
  /** where the service gives no count: nothing follows this page */
  isLast?: boolean
}

/** A page of a list that ends with a short one. */
export const pageOf = <Item>(items: Item[] | null | undefined, size = 10): ListPage<Item> => ({
  items,
  isLast: (items?.length ?? 0) < size
})

interface Habits<Item> {
  /** the text of a search box: all pages are asked for with the one that the first was */
  typed?: Ref<string>
  /** Whether the service still lists an entry that stays on the screen, such as somebody who is no longer followed. */
  isListed?: (item: Item) => unknown
}

/**
 * A list that grows by pages. One page is asked for at a time, and a reload replaces whatever was under way: its
 * late reply is dropped. A page that the line has lost comes again by itself. With `keyOf` each entry is shown once, also
 * when the service's list has moved under its pages, and one without a key is left out. `foot` is what `ListFoot` shows
 * under the list.
 */
export function usePagedList<Item>(
  loadPage: (PageID: number, searched: string) => Promise<ListPage<Item>>,
  keyOf?: (item: Item) => unknown,
  { typed = ref(''), isListed = () => true }: Habits<Item> = {}
) {
  const screen = thisPage()
  const items = ref([]) as Ref<Item[]>
  const count = ref(0)
  /** The first page has arrived. */
  const isLoadOk = ref(false)
  const isLoading = ref(false)
  /** The page that could not be had, or 0. */
  const failedPage = ref(0)
  /** The end is reached. */
  const noMoreData = ref(false)
  let nextPage = 1
  let pageSize = 1
  /** Entries taken out since the last page was read. */
  let removed = 0
  /** Which these are, since the page under way was asked for: it may still have them. */
  let gone: ((item: Item) => boolean)[] = []
  /** Entries shown that the service did not list any more when that page was asked for. */
  let unlisted = 0
  const countUnlisted = (shown = items.value) => shown.filter(item => !isListed(item)).length
  /** The search whose entries are shown. */
  let searched = typed.value
  let run = 0
  /** What has failed since a page came last. */
  const failures: unknown[] = []

  /** Reads again what the line has lost. */
  const again = () => quietly(retry)
  onScopeDispose(() => {
    run = -1
    screen.forget(again)
  })

  /** Reads the pages from `first` to `last`, without the `known` entries with which they begin. */
  async function load(first: number, last = first, known = 0): Promise<void> {
    if (run < 0) return
    const current = ++run
    const removedBefore = removed
    gone = []
    const isAnew = first === 1 && !known
    const unlistedBefore = isAnew ? 0 : countUnlisted()
    const text = isAnew ? typed.value : searched
    isLoading.value = true
    failedPage.value = 0
    screen.forget(again)
    try {
      const pages = await Promise.all(
        Array.from({ length: last - first + 1 }, (_page, index) => loadPage(first + index, text))
      )
      if (current !== run) return
      searched = text
      const sent = pages.flatMap(page => (Array.isArray(page.items) ? page.items : []))
      const end = pages.at(-1)!
      const shown = isAnew ? [] : items.value
      const added = onlyNew(sent.slice(known), shown).filter(item => !gone.some(match => match(item)))
      items.value = [...shown, ...added]
      count.value = parseInt(String(end.count)) || 0
      noMoreData.value = end.isLast || !end.items?.length
      isLoadOk.value = true
      if (isAnew) pageSize = pages[0]!.items?.length || 1
      removed -= removedBefore
      unlisted = unlistedBefore + countUnlisted(added)
      nextPage = last + 1
      for (const failure of failures.splice(0)) screen.recover(failure)
      if (gone.length) void refill()
    } catch (error) {
      // What has taken its place is the list now.
      if (current !== run) return
      failures.push(error)
      failedPage.value = first
      if (error instanceof TransportError) screen.readLater(again)
      throw error
    } finally {
      if (current === run) isLoading.value = false
    }
  }

  /** A record that lacks what its key is made of has none. */
  function keyOrNone(item: Item): unknown {
    try {
      return keyOf!(item)
    } catch {
      return undefined
    }
  }
  function onlyNew(added: Item[], shown: Item[]): Item[] {
    const there = added.filter(item => item !== null && item !== undefined)
    if (!keyOf) return there
    const keys = new Set<unknown>([undefined, null, '', ...shown.map(keyOf)])
    return there.filter(item => {
      const key = keyOrNone(item)
      return !keys.has(key) && keys.add(key)
    })
  }

  /** The next page, unless one is under way or the end is reached. */
  async function loadNext(): Promise<void> {
    if (isLoading.value) return
    // What was lost comes before more of what it was to replace.
    if (failedPage.value === 1) return refresh()
    if (noMoreData.value) return
    if (count.value && items.value.length - countUnlisted() >= count.value) {
      noMoreData.value = true
      return
    }
    // By so many places the service's list has moved up.
    const moved = Math.max(0, removed + countUnlisted() - unlisted)
    const pagesBack = Math.min(nextPage - 1, Math.ceil(moved / pageSize))
    const first = nextPage - pagesBack
    await load(first, first, Math.max(0, pagesBack * pageSize - moved))
  }

  /** Begins again with the first page; the entries shown stay until it arrives. */
  const reload = () => load(1)

  /** Reads anew as much as is shown, for who comes back to it: he stays where he was. */
  const refresh = () => load(1, Math.max(1, nextPage - 1))

  /** Begins with another list: until it arrives there are no entries. */
  function restart(): Promise<void> {
    items.value = []
    isLoadOk.value = noMoreData.value = false
    nextPage = 1
    return reload()
  }

  /** Takes entries out that the service no longer lists. The page that follows is read without a gap. */
  function remove(match: (item: Item) => boolean): void {
    const kept = items.value.filter(item => !match(item))
    const fewer = items.value.length - kept.length
    items.value = kept
    gone.push(match)
    removed += fewer
    count.value = Math.max(0, count.value - fewer)
    if (fewer) void refill()
  }

  /** Those that remain may leave the end of the list in sight, where nobody can scroll to it. */
  async function refill(): Promise<void> {
    for (let before = -1; items.value.length < pageSize && items.value.length !== before && !noMoreData.value;) {
      before = items.value.length
      await nextTick()
      const { scrollHeight = 0, clientHeight = 0 } = screen.element ?? {}
      if (before && scrollHeight > clientHeight) return
      await loadNext()
    }
  }

  const retry = () => (failedPage.value === 1 ? refresh() : loadNext())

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
      retry: failedPage.value ? retry : undefined
    }))
  }
}
