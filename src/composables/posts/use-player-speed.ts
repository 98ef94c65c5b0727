import { ref, watch } from 'vue'

export const speedList = [0.8, 1, 1.25, 1.5, 2]

/**
 * The playing speed. It applies to all following items, or only to the current one if "应用到所有内容" is off. With
 * `remembers`, that item has the same speed when the user returns to it.
 */
export function usePlayerSpeed(currentId: () => number | undefined, { remembers = false } = {}) {
  const speedVal = ref(1)
  const isSwitch = ref(true)
  const own = new Map<number | undefined, number>()

  watch(
    currentId,
    id => {
      if (!isSwitch.value) speedVal.value = (remembers && own.get(id)) || 1
    },
    { flush: 'sync' }
  )

  function changeSpeed(speed: number): void {
    speedVal.value = speed
    own.set(currentId(), speed)
  }
  return { speedVal, isSwitch, changeSpeed }
}
