import { ref, watch } from 'vue'

export const speedList = [0.8, 1, 1.25, 1.5, 2]

/**
 * How fast a player plays: a choice holds for all that follows, or with "应用到所有内容" off for the current item alone.
 * With `remembers` that one has its speed again when the member comes back to it.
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
