// Many people tap everything twice. The second tap was meant for what stood there at the first one.

/** So soon after a tap nobody has seen what it has brought, in ms. */
const moment = 500
/** A finger that taps twice comes down within so many px. */
const slip = 24

interface Tap {
  target: Element
  control: Element | null
  /** What the control says it does. A number may change under the finger, as that of likes does. */
  words: string
  x: number
  y: number
  time: number
}
let last: Tap | undefined

function controlAt(target: Element): Element | null {
  const control = target.closest('label, button, a, input, textarea, select, summary')
  // A tap on a label reaches its box as well.
  return (control instanceof HTMLLabelElement && control.control) || control
}

const isSame = (one: Tap, other: Tap) =>
  one.control || other.control
    ? one.control === other.control && one.words === other.words
    : one.target.contains(other.target) || other.target.contains(one.target)

function count(event: MouseEvent): void {
  // What the app or a key clicks is no tap, and the mouse of a computer is clicked twice only by intent.
  if (!event.isTrusted || !event.detail || (event as Partial<PointerEvent>).pointerType === 'mouse') return
  const target = event.target as Element
  const control = controlAt(target)
  const { clientX: x, clientY: y, timeStamp: time } = event
  const tap = { target, control, words: control?.textContent.replace(/[\d\s.]+/g, '') ?? '', x, y, time }
  if (last && time - last.time < moment && Math.hypot(x - last.x, y - last.y) < slip && !isSame(tap, last)) {
    event.preventDefault()
    event.stopImmediatePropagation()
  } else last = tap
}

/** A tap counts only for what stood under the finger when the tap before it was made, if that was a moment ago. */
export function watchTaps(): void {
  addEventListener('click', count, true)
}
