import { onUnmounted, ref, type Ref } from 'vue'

/** Returns how much of the screen the phone's keyboard covers, in px. */
export function useKeyboardHeight(): Ref<number> {
  const height = ref(0)
  const { visualViewport: view } = window
  const measure = () => {
    const covered = view && view.scale < 1.05 ? window.innerHeight - view.height - view.offsetTop : 0
    // Smaller differences come from the browser's own bars.
    height.value = covered > 60 ? Math.round(covered) : 0
  }
  view?.addEventListener('resize', measure)
  view?.addEventListener('scroll', measure)
  onUnmounted(() => {
    view?.removeEventListener('resize', measure)
    view?.removeEventListener('scroll', measure)
  })
  return height
}

export const hideKeyboard = () => {
  if (document.activeElement instanceof HTMLElement) document.activeElement.blur()
}

/**
 * Ends the composition of a word. Chinese keyboards underline a word until it is confirmed, and `v-model` waits for that. A
 * tap elsewhere or the return key must include the word, too.
 */
const endComposition = () => document.activeElement?.dispatchEvent(new Event('compositionend'))

export function watchWords(): void {
  addEventListener('click', endComposition, true)
  addEventListener(
    'keydown',
    event => {
      if (event.key !== 'Enter') return
      // 229 means that the keyboard has used the return key to confirm a word. Safari has no other sign for this.
      if (event.keyCode === 229) event.stopPropagation()
      else endComposition()
    },
    true
  )
}
