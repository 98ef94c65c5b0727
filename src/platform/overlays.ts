import { onUnmounted, watch, type Ref } from 'vue'
import { thisPage } from './page-life'
import { back } from './pages'
import { addOverlay } from './stack'

// A screen's popups and unsaved input.

/**
 * Asks before the user leaves the screen while `holds` returns true, that is, while there is unsaved input. `page.back` and
 * `page.redirect` do not ask.
 */
export function askBeforeLeaving(holds: () => boolean): void {
  const page = thisPage()
  page.holds = holds
  // Needed if this is the only screen: the phone's back button would leave the app without asking.
  let release: (() => void) | undefined
  watch(holds, isHeld => {
    release?.()
    release = isHeld ? addOverlay({ page, close: back, isGlobal: false }, 0) : undefined
  })
  onUnmounted(() => {
    page.holds = undefined
    release?.()
  })
}

/** Lets the phone's back button close a popup: it sets the ref to false, or calls `close`, while the popup is open. */
export function useOverlay(show: Ref<boolean>): void
export function useOverlay(isOpen: () => boolean, close: () => void): void
export function useOverlay(
  isOpen: Ref<boolean> | (() => boolean),
  close = () => {
    ;(isOpen as Ref<boolean>).value = false
  }
): void {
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
