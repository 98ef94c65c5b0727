import { ref } from 'vue'
import { onUnload } from '../platform/page-life'

/** A thumb that only touches the glass moves it by so many px. */
const slip = 24

/**
 * The tabs over a long screen of sections, each marked with `data-section`. The tab of the section that is being read
 * is lit; one that was tapped stays so until its jump has come to rest. `headHeight` is what lies over the top. At the
 * end the last section is being read, which may be too short to reach the top; `reading` decides for screens of their own.
 */
export function useSections(
  scroller: () => HTMLElement | null | undefined,
  { headHeight, smooth = false, reading }: { headHeight: () => number; smooth?: boolean; reading?: () => number }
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
  /** Where the section begins, in px below the head. */
  function distanceTo(section: number): number | undefined {
    const area = scroller()
    const element = area?.querySelector(`[data-section="${section}"]`)
    return element ? element.getBoundingClientRect().top - area!.getBoundingClientRect().top - headHeight() : undefined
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
