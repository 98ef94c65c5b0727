import { computed, shallowReactive } from 'vue'
import type { Page } from './pages'

// The open screens and their popups. `pages.ts` opens and closes screens, `history.ts` mirrors them in the browser's
// history, `page.ts` and `page-life.ts` run the life cycle of a single screen.

/** The open screens, bottom first. */
export const stack = shallowReactive<Page[]>([])
export const topPage = computed(() => stack.at(-1))
/** The visited tabs, which are kept alive even if they are not in the stack. */
export const tabs = shallowReactive<Page[]>([])
/** Every screen that is kept alive. */
export const livePages = computed(() => [...tabs, ...stack.filter(page => !tabs.includes(page))])

/** A popup, dialog or picture over a screen. The phone's back button closes the last one first. */
interface Overlay {
  page: Page | undefined
  close: () => void
  isGlobal: boolean
}
const overlays = shallowReactive<Overlay[]>([])
export const topOverlay = computed(() => overlays.findLast(({ page }) => page === topPage.value))

/** Registers a popup. Call the returned function when the popup has closed. */
export function addOverlay(overlay: Overlay, place = overlays.length): () => void {
  overlays.splice(place, 0, overlay)
  return () => {
    const at = overlays.indexOf(overlay)
    if (at >= 0) overlays.splice(at, 1)
  }
}

/**
 * Registers a popup that is rendered outside the screens. It is closed when the user leaves the screen below it.
 * Returns like `addOverlay`.
 */
export const coverPage = (close: () => void) => addOverlay({ page: topPage.value, close, isGlobal: true })

/** Closes the popups that `coverPage` has registered over this screen. */
export function closeCovers(page: Page | undefined): void {
  overlays.filter(overlay => overlay.isGlobal && overlay.page === page).forEach(({ close }) => close())
}
