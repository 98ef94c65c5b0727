import { markRaw, type Component } from 'vue'
import type { Path, Route } from '../routes'
import { address, goToEarlier, hasEarlier, keepForEarlier, mirrorStack, startHistory } from './history'
import { PageLife, type OpenPage, type RouteSettings } from './page'
import { parseRoute, routeText, type QueryInput } from './route-text'
import { keepScreen, useScreens, type ScreenSource } from './screen-code'
import { closeCovers, livePages, stack, tabs, topPage } from './stack'
import { closing } from './unsaved'

/**
 * How the person gets from screen to screen. Every open screen is kept alive, the tabs too once they have been visited.
 * The browser's history mirrors the stack, so that its back button and a reload do what they say.
 */
export interface PageTable extends ScreenSource {
  entry: Route
  settings: (route: string) => RouteSettings | undefined
}

/**
 * An open screen. What answers late moves the person by these, which leave him alone when he has gone on. A form that goes
 * on by itself has seen to what it holds.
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

  /** What the screen shows by now. Signing in and a reload lead back to it. */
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

/** The screen on top, for a service that answers later and moves the person only if he is still there. */
export function askingPage(): Page {
  return topPage.value!
}

/** The screen below the top one. After a reload there is none: a picker hands its choice over by `tellBelow`. */
export function pageBelow<Exposed = unknown>(): OpenPage<Exposed> | undefined {
  return stack.at(-2) as OpenPage<Exposed> | undefined
}

/**
 * Hands a picker's choice to the screen below, before going back to it. After a reload that screen is not there yet:
 * it gets the choice as soon as it stands again. False when there is none.
 */
export function tellBelow<Exposed>(tell: (exposed: Exposed) => void): boolean {
  const below = pageBelow<Exposed>()
  if (below) tell(below.exposed)
  else if (hasEarlier()) keepForEarlier(tell)
  return Boolean(below) || hasEarlier()
}

/** Opens a screen on top. False, and nothing happens, when the path names no screen or a tab. */
export function open(path: Path, query?: QueryInput): boolean {
  const page = makePage(path, query)
  return Boolean(page && !page.settings.isTab && change([...stack, page]))
}

/** Opens a component in the place of a route's screen, as the tests do. */
export function openComponent(component: Component, route: string): void {
  keepScreen(route, component)
  change([...stack, markRaw(new Page(route, {}, {}))])
}

/** Replaces the top screen, and the one below when that is the same as the new one: nobody goes back to it twice. */
export function redirect(path: Path, query?: QueryInput): boolean {
  const page = makePage(path, query)
  const below = stack.at(-2)
  const replaced = page && below && address(below) === address(page) ? 2 : 1
  return Boolean(page && !page.settings.isTab && change([...stack.slice(0, -replaced), page]))
}

/** Closes every screen and opens this one, which may be a tab and may have a query. */
export function relaunch(path: Path, query?: QueryInput): boolean {
  const page = makePage(path, query)
  return Boolean(page && change([page], page.settings.isTab ? [page] : []))
}

/** Shows a tab, as it was left. */
export function switchTab(path: Path): boolean {
  const { route } = parseRoute(path)
  const page = tabs.find(tab => tab.route === route) ?? makePage(route)
  return Boolean(page?.settings.isTab && change([page], [...new Set([...tabs, page])]))
}

/** Begins when it is first shown. */
const renewed = ({ route, options, settings }: Page) => markRaw(new Page(route, options, settings, true))

/** Closes all that lies below the top screen, the tabs too: each begins anew when it is shown again. */
export function renewPages(): void {
  const next = [...stack.slice(0, -1).map(renewed), ...stack.slice(-1)]
  show(
    next,
    next.filter(({ settings }) => settings.isTab)
  )
}

/** Opens this screen in the place of all others, which nobody is asked about. */
export function replaceAll(path: Path): void {
  for (const page of stack) page.holds = undefined
  relaunch(path)
}

/** Opens a path that arrived as data: a tab is switched to, anything else opened on top. */
export function openPath(path: string): boolean {
  return open(path as Path) || switchTab(path as Path)
}

/**
 * Closes the top screens. Below the last one are those from before a reload, or else the home tab: only the person
 * himself leaves the app.
 */
export function back(count = 1): void {
  if (stack.length > 1) change(stack.slice(0, Math.max(1, stack.length - count)))
  else if (hasEarlier()) closing([...stack], () => goToEarlier(count))
  else switchTab(table.entry)
}

/** The way out of a screen that shows none of its own. */
export function leave(): void {
  if (stack.length > 1) back()
  else switchTab(table.entry)
}

/** What the person began on another screen has changed something: the one he looks at reads anew what it shows. */
export function refreshTop(): void {
  topPage.value?.run('fresh')
}

/** Scrolls the top screen. */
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

/** Every move goes through here: `next` will be open, bottom first. The person is asked before he loses anything. */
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
  // Hide runs before show, whichever screen stands first.
  const top = topPage.value
  for (const page of livePages.value) if (page !== top) page.updateShown()
  top?.updateShown()
}
