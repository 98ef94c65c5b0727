import { onUnmounted, shallowReactive, watch } from 'vue'
import { mirrorStack } from './history'
import { thisPage, type Page } from './page-life'
import { topPage } from './pages'

// What lies over a screen: popups, dialogs, pictures. The phone's back button closes the last one first.

interface Overlay {
  page: Page | undefined
  close: () => void
  isGlobal: boolean
}
const overlays = shallowReactive<Overlay[]>([])
export const topOverlay = () => overlays.findLast(({ page }) => page === topPage.value)

function addOverlay(overlay: Overlay): () => void {
  overlays.push(overlay)
  void mirrorStack()
  return () => {
    const at = overlays.indexOf(overlay)
    if (at < 0) return
    overlays.splice(at, 1)
    void mirrorStack()
  }
}

/** For what is drawn outside the screens: it is closed with the screen that it covers. Call the result once it is closed. */
export const coverPage = (close: () => void) => addOverlay({ page: topPage.value, close, isGlobal: true })

/** Closes what was drawn over this screen from outside. */
export function closeCovers(page: Page | undefined): void {
  overlays.filter(overlay => overlay.isGlobal && overlay.page === page).forEach(({ close }) => close())
}

/** For a popup in a screen, which stays with it: the back button calls `close` while it is open. */
export function useOverlay(isOpen: () => boolean, close: () => void): void {
  const page = thisPage()
  let release: (() => void) | undefined
  watch(
    isOpen,
    opened => {
      release?.()
      release = opened ? addOverlay({ page, close, isGlobal: false }) : undefined
    },
    { immediate: true }
  )
  onUnmounted(() => release?.())
}
