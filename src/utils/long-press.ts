const holdTime = 500
/** A resting finger trembles by so many px. */
const tremble = 8

/**
 * Call it from `pointerdown`. `act` runs when the finger has rested on the element for a moment; the tap that may
 * follow its release does not count. A second finger ends it.
 */
export function onLongPress({ currentTarget, isPrimary, clientX, clientY }: PointerEvent, act: () => void): void {
  if (!isPrimary) return
  const element = currentTarget as HTMLElement
  const gesture = new AbortController()
  const { signal } = gesture
  let isHeld = false
  const timer = setTimeout(hold, holdTime)
  const cancel = () => clearTimeout(timer)

  function hold(): void {
    cancel()
    if (isHeld) return
    isHeld = true
    element.addEventListener('click', event => event.stopPropagation(), { capture: true, once: true, signal })
    // A finger's tap would fall on what has opened under it.
    element.addEventListener('touchend', event => event.preventDefault(), { once: true, signal })
    act()
  }
  element.addEventListener('pointerup', cancel, { signal })
  element.addEventListener('pointercancel', cancel, { signal })
  element.addEventListener(
    'pointermove',
    event => {
      if (Math.hypot(event.clientX - clientX, event.clientY - clientY) > tremble) cancel()
    },
    { signal }
  )
  // The phone's own menu for pictures would cover ours.
  element.addEventListener(
    'contextmenu',
    event => {
      event.preventDefault()
      hold()
    },
    { signal }
  )
  element.addEventListener(
    'pointerdown',
    () => {
      cancel()
      gesture.abort()
    },
    { capture: true, signal }
  )
}
