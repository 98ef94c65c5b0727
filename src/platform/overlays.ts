import { onUnmounted, watch } from 'vue'
import { thisPage } from './page-life'
import { addOverlay } from './stack'

// What a screen says of its own popups, and of its way out.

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
