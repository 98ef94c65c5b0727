import { ref, type Ref } from 'vue'
import { onPageScroll } from '../platform/page-life'

/** Returns a ref that is true while the screen is scrolled by at least `distance` px. */
export function useScrolled(distance: number): Ref<boolean> {
  const isScrolled = ref(false)
  onPageScroll(top => {
    isScrolled.value = top >= distance
  })
  return isScrolled
}
