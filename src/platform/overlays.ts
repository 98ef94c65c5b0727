import { onUnmounted, watch, type Ref } from 'vue'
import { thisPage } from './page-life'
import { back } from './pages'
import { addOverlay } from './stack'

// What a screen says of its own popups, and of what would be lost with it.

/**
 * A form says whether it `holds` what is not saved yet. Then every way out asks first, but for those that the form itself
 * takes by `page.back` and `page.redirect`.
 */
export function askBeforeLeaving(holds: () => boolean): void {
  const page = thisPage()
  page.holds = holds
  // Over the last screen, too, the phone's back button has a step to take.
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
