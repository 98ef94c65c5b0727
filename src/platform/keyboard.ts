import { onUnmounted, ref, type Ref } from 'vue'

/** How much of the screen the phone's keyboard covers, in px; 0 while it is down. */
export function useKeyboardHeight(): Ref<number> {
  const height = ref(0)
  const { visualViewport: view } = window
  const measure = () => {
    const covered = view && view.scale < 1.05 ? window.innerHeight - view.height - view.offsetTop : 0
    // A few px are the browser's own bars.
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
 * A keyboard may hold what is written underlined until the word is confirmed, and the boxes wait for that. Whoever taps
 * something or presses the return key has done with the word.
 */
const takeWord = () => document.activeElement?.dispatchEvent(new Event('compositionend'))

export function watchWords(): void {
  addEventListener('click', takeWord, true)
  addEventListener(
    'keydown',
    event => {
      if (event.key !== 'Enter') return
      // With this number the keyboard has used the key itself, to confirm the word. Safari says so in no other way.
      if (event.keyCode === 229) event.stopPropagation()
      else takeWord()
    },
    true
  )
}
