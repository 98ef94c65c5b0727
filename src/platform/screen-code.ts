import { markRaw, type Component } from 'vue'

/** The code of the screens: one came with the app, the others are fetched when they are first wanted. */
export interface ScreenSource {
  /** A screen that came with the app. */
  atHand: (route: string) => Component | undefined
  fetch: (route: string) => Promise<Component>
}

let source: ScreenSource
const screens = new Map<string, Component>()

export function useScreens(given: ScreenSource): void {
  source = given
}

/** A screen that need not be fetched. */
export const screenAtHand = (route: string) => screens.get(route) ?? source.atHand(route)

export function keepScreen(route: string, screen: Component): Component {
  screens.set(route, markRaw(screen))
  return screen
}

export const fetchScreen = async (route: string) => keepScreen(route, await source.fetch(route))

/** Fetches the screens of these routes ahead of their first use. */
export async function preloadPages(routes: string[]): Promise<void> {
  for (const route of routes) if (!screens.has(route)) await fetchScreen(route).catch(() => {})
}
