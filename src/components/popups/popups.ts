import { state } from '../../store'

/** How every popup lies over its screen. */
export const overScreen = { zIndex: 10075, overlayStyle: { zIndex: 10070 }, lockScroll: false }

/** How high a popup's list may be, in vh: a taller phone gives it a larger share of the screen. */
export const popupHeight = (share: number) => Math.floor(((share * state.windowHeight) / 736) * 100)

/** For the `scroll` of a list in a popup: runs `act` when its end comes near. */
export function nearEnd({ currentTarget }: Event, act: () => unknown): void {
  const { scrollHeight, scrollTop, clientHeight } = currentTarget as HTMLElement
  if (scrollHeight - scrollTop - clientHeight < 100) void act()
}
