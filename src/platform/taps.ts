// Ignores the second of two quick taps, which would undo the first one or hit something that has just opened.

/** A second tap within this time is ignored, in ms. */
const moment = 500
/** The same for the wheels of pickers, which are also turned by tapping. */
const wheelMoment = 300
/** How far apart the two taps of a double tap can be, in px. */
const slip = 24

/**
 * Elements that are tapped quickly on purpose, such as steppers and emojis, have `data-quick`. The browser's video
 * controls handle double taps themselves.
 */
const quickOnes = '[data-quick], .van-picker-column, video[controls]'

interface Tap {
  target: Element
  x: number
  y: number
  time: number
}
let last: Tap | undefined

function isSecond({ target, x, y, time }: Tap): boolean {
  // A tap on a label also produces a click on its checkbox, at the same time.
  if (!last || time === last.time || Math.hypot(x - last.x, y - last.y) > slip) return false
  const quick = target.closest(quickOnes)
  if (!quick?.contains(last.target)) return time - last.time < moment
  return quick.matches('.van-picker-column') && time - last.time < wheelMoment
}

function count(event: MouseEvent): void {
  // Ignore clicks from scripts, from the keyboard and from a mouse.
  if (!event.isTrusted || !event.detail || (event as Partial<PointerEvent>).pointerType === 'mouse') return
  const target = event.target as Element
  const tap = { target, x: event.clientX, y: event.clientY, time: event.timeStamp }
  if (isSecond(tap)) {
    event.preventDefault()
    event.stopImmediatePropagation()
  } else last = tap
}

/** Starts to ignore second taps in the whole app. */
export function watchTaps(): void {
  addEventListener('click', count, true)
}

/** Stops a touch that quickly follows a click at the same place: `watchTaps` only stops clicks. */
export function holdSecondTap(event: TouchEvent): void {
  const { clientX: x, clientY: y } = event.changedTouches[0]!
  if (isSecond({ target: event.target as Element, x, y, time: event.timeStamp })) event.stopPropagation()
}

/** Ignores the click of the current touch, because the user has not yet seen what has just changed. */
export function dropTap(): void {
  const drop = (event: Event) => event.stopImmediatePropagation()
  addEventListener('click', drop, { capture: true, once: true })
  addEventListener('pointerdown', () => removeEventListener('click', drop, true), { capture: true, once: true })
}
