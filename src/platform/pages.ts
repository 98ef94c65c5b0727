import { markRaw, type Component } from 'vue'
import type { Path, Route } from '../routes'
import { address, goToEarlier, hasEarlier, keepForEarlier, mirrorStack, startHistory } from './history'
import { PageLife, type OpenPage, type RouteSettings } from './page'
import { parseRoute, routeText, type QueryInput } from './route-text'
import { keepScreen, useScreens, type ScreenSource } from './screen-code'
import { closeCovers, livePages, stack, tabs, topPage } from './stack'
import { closing } from './unsaved'

// Navigation between screens. Every open screen is kept alive, and so is every tab that has been visited. The browser's
// history mirrors the stack, so that its back button and a reload work.

export interface PageTable extends ScreenSource {
  entry: Route
  settings: (route: string) => RouteSettings | undefined
}

/**
 * An open screen. Its methods navigate only while the screen is on top: use them after an await, when the user may have
 * gone on. They do not ask about unsaved input.
 */
export class Page extends PageLife {
  open(path: Path, query?: QueryInput): boolean {
    return this.isOnTop && open(path, query)
  }

  redirect(path: Path, query?: QueryInput): boolean {
    if (!this.isOnTop) return false
    this.holds = undefined
    return redirect(path, query)
  }

  back(count = 1): void {
    if (!this.isOnTop) return
    this.holds = undefined
    back(count)
  }

  /** Updates the screen's query, so that a reload and a sign-in lead back to what the screen shows now. */
  keepAddress(query: QueryInput): void {
    Object.assign(this.options, parseRoute(routeText(this.route, query)).query)
    void mirrorStack()
  }
}

export { preloadPages } from './screen-code'

let table: PageTable

export function startPages(pageTable: PageTable): void {
  table = pageTable
  useScreens(pageTable)
  document.addEventListener('visibilitychange', updateShown)
  addEventListener('online', () => {
    for (const page of livePages.value) if (page.failed.value) page.fetch()
    void topPage.value?.readAgain()
  })
  startHistory({ change, open, openPath, relaunch })
  if (!relaunch(location.hash.slice(1) as Path)) relaunch(table.entry)
}

/** The open screens, bottom first. */
export function openPages(): OpenPage[] {
  return [...stack]
}

export function topOpenPage<Exposed = unknown>(): OpenPage<Exposed> | undefined {
  return topPage.value as OpenPage<Exposed> | undefined
}

/**
 * Returns the screen on top. For functions outside the screens: get it before an await and navigate with its methods,
 * which do nothing if the user has left the screen.
 */
export function askingPage(): Page {
  return topPage.value!
}

/** The screen below the top one. After a reload there is none, so a picker passes its choice with `tellBelow`. */
export function pageBelow<Exposed = unknown>(): OpenPage<Exposed> | undefined {
  return stack.at(-2) as OpenPage<Exposed> | undefined
}

/**
 * Passes a picker's choice to the screen below, before going back to it. After a reload or a sign-in that screen is not
 * mounted yet and receives the choice once it is. Returns false if there is no screen below.
 */
export function tellBelow<Exposed>(tell: (exposed: Exposed) => void): boolean {
  const below = stack.at(-2)
  if (below?.exposed) tell(below.exposed as Exposed)
  else if (below) below.choice = tell
  else if (hasEarlier()) keepForEarlier(tell)
  return Boolean(below) || hasEarlier()
}

/** Opens a screen on top. Does nothing and returns false if the path names a tab or no screen. */
export function open(path: Path, query?: QueryInput): boolean {
  const page = makePage(path, query)
  return Boolean(page && !page.settings.isTab && change([...stack, page]))
}

/** Opens a component as the screen of `route`. For tests. */
export function openComponent(component: Component, route: string): void {
  keepScreen(route, component)
  change([...stack, markRaw(new Page(route, {}, {}))])
}

/** Replaces the top screen. Also replaces the one below if it has the same address, so that going back does not show it twice. */
export function redirect(path: Path, query?: QueryInput): boolean {
  const page = makePage(path, query)
  const below = stack.at(-2)
  const replaced = page && below && address(below) === address(page) ? 2 : 1
  return Boolean(page && !page.settings.isTab && change([...stack.slice(0, -replaced), page]))
}

/** Closes every screen and opens this one, which may be a tab. */
export function relaunch(path: Path, query?: QueryInput): boolean {
  const page = makePage(path, query)
  return Boolean(page && change([page], page.settings.isTab ? [page] : []))
}

/** Switches to a tab, which keeps its state. */
export function switchTab(path: Path): boolean {
  const { route } = parseRoute(path)
  const page = tabs.find(tab => tab.route === route) ?? makePage(route)
  return Boolean(page?.settings.isTab && change([page], [...new Set([...tabs, page])]))
}

/** Returns a new screen with the same address, which loads when it is first shown. */
const renewed = ({ route, options, settings }: Page) => markRaw(new Page(route, options, settings, true))

/** Resets every screen below the top one, and the tabs: each loads again when it is next shown. */
export function renewPages(): void {
  const next = [...stack.slice(0, -1).map(renewed), ...stack.slice(-1)]
  show(
    next,
    next.filter(({ settings }) => settings.isTab)
  )
}

/** Closes every screen without asking about unsaved input, and opens this one. */
export function replaceAll(path: Path): void {
  for (const page of stack) page.holds = undefined
  relaunch(path)
}

/** Opens a path that comes from data, such as a link: switches to a tab, and opens any other screen on top. */
export function openPath(path: string): boolean {
  return open(path as Path) || switchTab(path as Path)
}

/**
 * Closes the top screens. From the last one it leads to the screens from before a reload, if there are any, or to the home
 * tab: it never leaves the app.
 */
export function back(count = 1): void {
  if (stack.length > 1) change(stack.slice(0, Math.max(1, stack.length - count)))
  else if (hasEarlier()) closing([...stack], () => goToEarlier(count))
  else switchTab(table.entry)
}

/** Closes the top screen. From the last one it leads to the home tab, never to the screens from before a reload. */
export function leave(): void {
  if (stack.length > 1) back()
  else switchTab(table.entry)
}

/** Reloads the data of the screen on top, because an action may have changed something. */
export function refreshTop(): void {
  topPage.value?.run('fresh')
}

export function scrollPageTo(top: number, smooth = false): void {
  topPage.value?.element?.scrollTo({ top, behavior: smooth ? 'smooth' : 'instant' })
}

function makePage(path: string, query?: QueryInput): Page | undefined {
  const parsed = parseRoute(path)
  const settings = parsed.route ? table.settings(parsed.route) : undefined
  if (!settings) return undefined
  const added = query ? parseRoute(routeText(parsed.route, query)).query : {}
  return markRaw(new Page(parsed.route, { ...parsed.query, ...added }, settings))
}

/** Sets the open screens, bottom first. All navigation goes through here. Asks first if unsaved input would be lost. */
export function change(next: Page[], nextTabs = [...tabs]): true {
  const staying = [...next, ...nextTabs]
  closing(
    stack.filter(page => !staying.includes(page)),
    () => show(next, nextTabs)
  )
  return true
}

function show(next: Page[], nextTabs: Page[]): void {
  const left = topPage.value
  tabs.splice(0, tabs.length, ...nextTabs)
  stack.splice(0, stack.length, ...next)
  if (topPage.value !== left) closeCovers(left)
  updateShown()
  void mirrorStack()
}

function updateShown(): void {
  // The hide hooks run before the show hook.
  const top = topPage.value
  for (const page of livePages.value) if (page !== top) page.updateShown()
  top?.updateShown()
}
