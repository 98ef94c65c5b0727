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
