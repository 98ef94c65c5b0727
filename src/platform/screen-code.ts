import { markRaw, type Component } from 'vue'

/** Provides the screens' components. One is in the main bundle, the others are loaded in advance or when opened. */
export interface ScreenSource {
  /** Returns a screen of the main bundle. */
  atHand: (route: string) => Component | undefined
  fetch: (route: string) => Promise<Component>
}

let source: ScreenSource
const screens = new Map<string, Component>()

export function useScreens(given: ScreenSource): void {
  source = given
}

/** Returns a screen if it has been loaded already. */
export const screenAtHand = (route: string) => screens.get(route) ?? source.atHand(route)

export function keepScreen(route: string, screen: Component): Component {
  screens.set(route, markRaw(screen))
  return screen
}

export const fetchScreen = async (route: string) => keepScreen(route, await source.fetch(route))

/** Loads the screens of these routes in advance. */
export async function preloadPages(routes: string[]): Promise<void> {
  for (const route of routes) if (!screens.has(route)) await fetchScreen(route).catch(() => {})
}
