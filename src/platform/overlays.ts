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

function addOverlay(overlay: Overlay, place = overlays.length): () => void {
  overlays.splice(place, 0, overlay)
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

/**
 * For a screen whose `holds` would be lost: the way back of its bar and that of the phone wait for the answer of `ask`.
 * Whatever lies over the screen is closed first.
 */
export function askBeforeLeaving(holds: () => boolean, ask: () => Promise<boolean>): void {
  const page = thisPage()
  page.mayLeave = async () => !holds() || ask()
  const close = async () => {
    if (await ask()) page.back()
  }
  let release: (() => void) | undefined
  watch(holds, isHeld => {
    release?.()
    release = isHeld ? addOverlay({ page, close, isGlobal: false }, 0) : undefined
  })
  onUnmounted(() => release?.())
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
