const holdTime = 500
/** px that a resting finger may move. */
const tremble = 8

/**
 * Runs `act` on a long press, and suppresses the click that would follow. Call it from `pointerdown`. A second finger
 * cancels the press. With `whenLifted`, `act` runs when the finger is lifted: Safari does not allow copying and sharing
 * before.
 */
export function onLongPress(
  { currentTarget, isPrimary, clientX, clientY }: PointerEvent,
  act: () => void,
  { whenLifted = false } = {}
): void {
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
    // Otherwise the tap would hit whatever `act` has opened under the finger.
    element.addEventListener('touchend', event => event.preventDefault(), { once: true, signal })
    if (!whenLifted) return act()
    // A mouse has no "touchend".
    for (const end of ['touchend', 'click']) element.addEventListener(end, act, { capture: true, once: true, signal })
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
  // The browser's own menu would cover the app's.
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
