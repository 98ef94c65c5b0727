import { state } from '../../store'

/** Props that place a Vant popup above its screen. */
export const overScreen = { zIndex: 10075, overlayStyle: { zIndex: 10070 }, lockScroll: false }

/** Returns the maximum height of a popup's list, in vh. On a taller phone it is a larger share of the screen. */
export const popupHeight = (share: number) => Math.floor(((share * state.windowHeight) / 736) * 100)

/** Handles `scroll` events of a list in a popup: calls `act` near the end of the list. */
export function nearEnd({ currentTarget }: Event, act: () => unknown): void {
  const { scrollHeight, scrollTop, clientHeight } = currentTarget as HTMLElement
  if (scrollHeight - scrollTop - clientHeight < 100) void act()
}
