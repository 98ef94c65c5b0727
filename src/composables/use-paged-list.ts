import { computed, ref, type Ref } from 'vue'

export interface ListPage<Item> {
  /** a missing list counts as empty */
  items: Item[] | null | undefined
  /** how many there are in all, when the service says */
  count?: number | string | null
  /** where the service gives no count: nothing follows this page */
  isLast?: boolean
}

/**
 * A list that grows by pages. One page is asked for at a time, and a reload replaces whatever was under way: its
 * late reply is dropped.
 */
export function usePagedList<Item>(loadPage: (PageID: number) => Promise<ListPage<Item>>) {
  const items = ref([]) as Ref<Item[]>
  const count = ref(0)
  /** The first page has arrived. */
  const isLoadOk = ref(false)
  const isLoading = ref(false)
  const noMoreData = ref(false)
  let nextPage = 1
  let isComplete = false
  let run = 0

  async function load(): Promise<void> {
    const current = ++run
    isLoading.value = true
    try {
      const page = await loadPage(nextPage)
      if (current !== run) return
      const added = page.items ?? []
      items.value = nextPage === 1 ? added : [...items.value, ...added]
      count.value = parseInt(String(page.count)) || 0
      isComplete = page.isLast ?? false
      noMoreData.value = isComplete || !added.length
      isLoadOk.value = true
      nextPage++
    } finally {
      if (current === run) isLoading.value = false
    }
  }

  /** The next page, unless one is under way or the end is reached. */
  async function loadNext(): Promise<void> {
    if (isLoading.value || isComplete) return
    if (count.value && items.value.length >= count.value) noMoreData.value = true
    else await load()
  }

  /** Begins again with the first page; the entries shown stay until it arrives. */
  function reload(): Promise<void> {
    nextPage = 1
    isComplete = false
    noMoreData.value = false
    return load()
  }

  /** Begins with another list: until it arrives there are no entries. */
  function restart(): Promise<void> {
    items.value = []
    isLoadOk.value = false
    return reload()
  }

  return {
    items, count, isLoadOk, isLoading, noMoreData, loadNext, reload, restart,
    isEmpty: computed(() => isLoadOk.value && !items.value.length)
  }
}
