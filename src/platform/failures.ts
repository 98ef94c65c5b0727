import { ref, watch, type Ref } from 'vue'
import { dialogs, showToast } from './dialogs'

/** Why a request has failed is told once: where its result is missing and another try is offered, or else by a toast. */

/** The failure of this very moment. */
let failure: { text: string; isPlaced: boolean } | undefined
/** What a screen has shown in its place last, and when. */
let placed = { text: '', time: 0 }

/**
 * Says why a request that began at `since` has failed. Those that were under way together when the line broke fail
 * for the same reason, and one word about it will do.
 */
export function showFailure(text: string, since: number): void {
  const told = (failure = { text, isPlaced: false })
  const { toast } = dialogs
  // By then the screen has drawn itself anew, and may have said something of its own.
  setTimeout(() => {
    if (failure === told) failure = undefined
    const isKnown = told.isPlaced || (text === placed.text && since < placed.time)
    if (!isKnown && (!dialogs.toast || dialogs.toast === toast)) showToast(text)
  })
}

/** Who tells of the failure of this very moment in a way of his own. */
export function takeFailure(): void {
  if (failure) failure.isPlaced = true
}

/** For a piece that offers another try: why it is needed, if `place` comes before the person's eyes with the failure. */
export function useFailure(place: Readonly<Ref<HTMLElement | null>>): Readonly<Ref<string>> {
  const reason = ref('')
  // Only a new place has something to say: a toast that comes later takes no words away from it.
  watch(
    place,
    element => {
      reason.value = ''
      if (!element || !failure || !isInSight(element)) return
      failure.isPlaced = true
      if (dialogs.toast?.text === failure.text) dialogs.toast = null
      placed = { text: failure.text, time: performance.now() }
      reason.value = failure.text
    },
    { flush: 'post' }
  )
  return reason
}

function isInSight(element: HTMLElement): boolean {
  const { top, bottom } = element.getBoundingClientRect()
  return bottom > 0 && top < innerHeight && getComputedStyle(element).visibility === 'visible'
}
