import { ref } from 'vue'
import { onUnload } from '../platform/page-life'

/** px that a finger may scroll by accident. */
const slip = 24

/**
 * Tabs above a long screen with sections, each marked with `data-section`. Scrolling selects the tab of the visible section,
 * and a tap on a tab scrolls to its section. At the end of the screen the last tab is selected, because its section may be
 * too short to reach the top. `headHeight` is the height of the bars below the navigation bar. `reading` replaces the search
 * for the visible section.
 */
export function useSections(
  scroller: () => HTMLElement | null | undefined,
  { headHeight, smooth = false, reading }: { headHeight: number; smooth?: boolean; reading?: () => number }
) {
  const selectTabIndex = ref(0)
  let resting: ReturnType<typeof setTimeout> | undefined
  onUnload(() => clearTimeout(resting))

  function hold(): void {
    clearTimeout(resting)
    resting = setTimeout(
      () => {
        resting = undefined
      },
      smooth ? 500 : 100
    )
  }
  /** Returns the distance from the head to the start of the section, in px. */
  function distanceTo(section: number): number | undefined {
    const area = scroller()
    const element = area?.querySelector(`[data-section="${section}"]`)
    if (!element) return undefined
    // A screen's scroll padding is the height of its navigation bar.
    const bar = parseFloat(getComputedStyle(area!).scrollPaddingTop) || 0
    return element.getBoundingClientRect().top - area!.getBoundingClientRect().top - bar - headHeight
  }

  function follow(): void {
    if (resting !== undefined) return hold()
    const { scrollHeight = 0, scrollTop = 0, clientHeight = 0 } = scroller() ?? {}
    const reach = scrollHeight - scrollTop - clientHeight < slip ? Infinity : slip
    selectTabIndex.value = reading?.() ?? [2, 1].find(section => (distanceTo(section) ?? Infinity) < reach) ?? 0
  }

  function selectTab(tab: number): void {
    selectTabIndex.value = tab
    const distance = distanceTo(tab)
    if (distance === undefined) return
    hold()
    scroller()!.scrollBy({ top: tab ? distance : -scroller()!.scrollTop, behavior: smooth ? 'smooth' : 'instant' })
  }

  return { selectTabIndex, selectTab, follow }
}
