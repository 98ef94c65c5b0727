// Many people tap everything twice. The second tap would undo what the first has done, or hit what it has brought.

/** So soon after a tap nobody means another one at the same place, in ms. */
const moment = 500
/** A wheel is turned by quick taps too, but not by taps as quick as these. */
const wheelMoment = 300
/** A finger that taps twice comes down within so many px. */
const slip = 24

/**
 * What is tapped quickly by intent, and says so by `data-quick`: steppers, emojis, a text that opens on two taps. The
 * browser's own player counts its taps itself.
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
  if (!last || Math.hypot(x - last.x, y - last.y) > slip) return false
  const quick = target.closest(quickOnes)
  if (!quick?.contains(last.target)) return time - last.time < moment
  return quick.matches('.van-picker-column') && time - last.time < wheelMoment
}

function count(event: MouseEvent): void {
  // What the app or a key clicks is no tap, and the mouse of a computer is clicked twice only by intent.
  if (!event.isTrusted || !event.detail || (event as Partial<PointerEvent>).pointerType === 'mouse') return
  const target = event.target as Element
  // A tap on a label is one on its box, which follows.
  const box = target.closest('label')?.control
  if (box && !box.contains(target)) return
  const tap = { target, x: event.clientX, y: event.clientY, time: event.timeStamp }
  if (isSecond(tap)) {
    event.preventDefault()
    event.stopImmediatePropagation()
  } else last = tap
}

/** Of two taps at the same place, a moment apart, only the first counts, but where quick taps are meant. */
export function watchTaps(): void {
  addEventListener('click', count, true)
}

/** For what listens to touches: keeps the second tap from it. */
export function holdSecondTap(event: TouchEvent): void {
  const { clientX: x, clientY: y } = event.changedTouches[0]!
  if (isSecond({ target: event.target as Element, x, y, time: event.timeStamp })) event.stopPropagation()
}

/** What the tap under way was meant for has just changed: it does not count. */
export function dropTap(): void {
  const drop = (event: Event) => event.stopImmediatePropagation()
  addEventListener('click', drop, { capture: true, once: true })
  addEventListener('pointerdown', () => removeEventListener('click', drop, true), { capture: true, once: true })
}
