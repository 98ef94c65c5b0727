import { ref, type Ref } from 'vue'
import { onPageScroll } from '../platform/page-life'

/** Whether the screen has been scrolled by so many px. */
export function useScrolled(distance: number): Ref<boolean> {
  const isScrolled = ref(false)
  onPageScroll(top => {
    isScrolled.value = top >= distance
  })
  return isScrolled
}
