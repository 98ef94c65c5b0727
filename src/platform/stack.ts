import { computed, shallowReactive } from 'vue'
import type { Page } from './pages'

// Which screens are open, and what lies over them. Everything else about screens stands on this: `pages.ts` moves them,
// `history.ts` writes them into the browser's history, `page.ts` and `page-life.ts` are what happens within one.

/** The open screens, bottom first. */
export const stack = shallowReactive<Page[]>([])
export const topPage = computed(() => stack.at(-1))
/** The tabs stay alive beside the stack once they have been visited. */
export const tabs = shallowReactive<Page[]>([])
/** Every screen that is kept alive. */
export const livePages = computed(() => [...tabs, ...stack.filter(page => !tabs.includes(page))])

/** A popup, a dialog, a picture: the phone's back button closes the last one first. */
interface Overlay {
  page: Page | undefined
  close: () => void
  isGlobal: boolean
}
const overlays = shallowReactive<Overlay[]>([])
export const topOverlay = computed(() => overlays.findLast(({ page }) => page === topPage.value))

/** Call the result once it is closed. */
export function addOverlay(overlay: Overlay, place = overlays.length): () => void {
  overlays.splice(place, 0, overlay)
  return () => {
    const at = overlays.indexOf(overlay)
    if (at >= 0) overlays.splice(at, 1)
  }
}

/** For what is drawn outside the screens: it is closed with the screen that it covers. Call the result once it is closed. */
export const coverPage = (close: () => void) => addOverlay({ page: topPage.value, close, isGlobal: true })

/** Closes what was drawn over this screen from outside. */
export function closeCovers(page: Page | undefined): void {
  overlays.filter(overlay => overlay.isGlobal && overlay.page === page).forEach(({ close }) => close())
}
