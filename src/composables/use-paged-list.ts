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
  /** What could not be had: the list itself, or the page that follows. */
  const lost = ref<'list' | 'next'>()
  /** The end is reached. */
  const noMoreData = ref(false)
  let pageSize = 1
  const countListed = (entries: Item[]) => entries.filter(isListed).length
  /** Places in the pages read whose entries are not shown. */
  let unseen = 0
  /** So many entries of the service's list have been read. Where one leaves it, those that follow move up. */
  const reached = () => Math.max(0, countListed(items.value) + unseen)
  /** What was taken out while a page is under way, which may still have it. */
  let gone: ((item: Item) => boolean)[] = []
  /** The search whose entries are shown. */
  let searched = typed.value
  let run = 0
  /** What has failed since a page came last. */
  const failures: unknown[] = []

  /** Reads again what the line has lost. */
  const again = () => quietly(loadNext)
  onScopeDispose(() => {
    run = -1
    screen.forget(again)
  })

  /** Reads the pages from `first` to `last`, in the place of those shown or below them. */
  async function load(first: number, last: number, isAnew: boolean): Promise<void> {
    if (run < 0) return
    const current = ++run
    gone = []
    const listedBefore = isAnew ? 0 : countListed(items.value)
    const text = isAnew ? typed.value : searched
    isLoading.value = true
    lost.value = undefined
    screen.forget(again)
    try {
      const pages = await Promise.all(
        Array.from({ length: last - first + 1 }, (_page, index) => loadPage(first + index, text))
      )
      if (current !== run) return
      searched = text
      if (isAnew) pageSize = pages[0]!.items?.length || 1
      const end = pages.at(-1)!
      const shown = isAnew ? [] : items.value
      const added = onlyNew(
        pages.flatMap(page => (Array.isArray(page.items) ? page.items : [])),
        shown
      )
      unseen = last * pageSize - listedBefore - countListed(added)
      items.value = [...shown, ...added.filter(item => !gone.some(match => match(item)))]
      count.value = parseInt(String(end.count)) || 0
      noMoreData.value = end.isLast || !end.items?.length
      isLoadOk.value = true
      for (const failure of failures.splice(0)) screen.recover(failure)
    } catch (error) {
      // What has taken its place is the list now.
      if (current !== run) return
      failures.push(error)
      lost.value = isAnew ? 'list' : 'next'
      if (error instanceof TransportError) screen.readLater(again)
      throw error
    } finally {
      if (current === run) isLoading.value = false
    }
    if (gone.length) void refill()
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
    // A list that was lost comes before more of the one that it was to replace.
    if (!isLoadOk.value || lost.value === 'list') return refresh()
    if (count.value && countListed(items.value) >= count.value) noMoreData.value = true
    if (noMoreData.value) return
    const page = Math.floor(reached() / pageSize) + 1
    await load(page, page, false)
  }

  /** Begins again with the first page; the entries shown stay until it arrives. */
  const reload = () => load(1, 1, true)

  /** Reads anew as much as is shown, for who comes back to it: he stays where he was. */
  const refresh = () => load(1, Math.ceil(reached() / pageSize) || 1, true)

  /** Begins with another list: until it arrives there are no entries. */
  function restart(): Promise<void> {
    items.value = []
    isLoadOk.value = noMoreData.value = false
    return reload()
  }

  /** Takes entries out that the service no longer lists. */
  function remove(match: (item: Item) => boolean): void {
    const kept = items.value.filter(item => !match(item))
    const fewer = items.value.length - kept.length
    items.value = kept
    gone.push(match)
    count.value = Math.max(0, count.value - fewer)
    if (fewer) void refill()
  }

  /** Those that remain may leave the end of the list in sight, where nobody can scroll to it. */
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
      retry: lost.value && loadNext
    }))
  }
}
