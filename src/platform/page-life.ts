import { getCurrentInstance, inject, onBeforeMount, onScopeDispose, onUnmounted, type InjectionKey } from 'vue'
import type { Hooks, ShareCard } from './page'
import type { Page } from './pages'

// Functions that a screen, or a component in it, calls in its setup.

export const pageKey: InjectionKey<Page> = Symbol('page')

/** Returns the screen that this component belongs to. */
export function thisPage(): Page {
  const page = inject(pageKey)
  if (!page) throw new Error('outside a screen')
  return page
}

/**
 * Returns a function that is true while the calling component is mounted and its screen is on top. Check it after an await,
 * before paying or asking something.
 */
export function usePresence(): () => boolean {
  const page = thisPage()
  let isOpen = true
  onScopeDispose(() => {
    isOpen = false
  })
  return () => isOpen && page.isOnTop
}

function hook<Name extends keyof Hooks>(name: Name, run: Hooks[Name]): void {
  const remove = thisPage().on(name, run)
  onUnmounted(remove)
}

/**
 * Runs before the first rendering, with the screen's query. If `run` fails, the screen offers to load again, which calls `run`
 * once more.
 */
export function onLoad(run: Hooks['load']): void {
  const page = thisPage()
  hook('load', run)
  onBeforeMount(() => page.runLoad(run, page.options))
}
export const onReady = (run: Hooks['ready']) => hook('ready', run)
export const onShow = (run: Hooks['show']) => hook('show', run)
/**
 * Runs each time the user returns to the screen. `hasLeft` is false if only the app was in the background: the screen must then
 * stay as it was. To reload data, use `keepFresh`.
 */
export function onReturn(run: (hasLeft: boolean) => void): void {
  const page = thisPage()
  // In a component that is created later, such as a popup, the first show is already a return.
  let isOpen = page.shown
  let hasLeft = false
  onHide(() => {
    hasLeft = !page.isOnTop
  })
  onShow(() => {
    if (isOpen) run(hasLeft)
    isOpen = true
  })
}
/** Runs when `refreshTop` is called, because an action may have changed what the screen on top shows. */
export const onFresh = (read: Hooks['fresh']) => hook('fresh', read)
/** Loads the screen's data: before the first rendering, on each return, and when `onFresh` runs. */
export function keepFresh(read: () => unknown): void {
  const reading = () => read()
  onLoad(reading)
  onReturn(reading)
  onFresh(reading)
}
export const onHide = (run: Hooks['hide']) => hook('hide', run)
export const onUnload = (run: () => void) => onUnmounted(run, getCurrentInstance())
export const onPageScroll = (run: Hooks['scroll']) => hook('scroll', run)
/** Runs when the screen is pulled down. The indicator stays until the returned promise has settled. */
export const onPullDown = (run: Hooks['pullDown']) => hook('pullDown', run)
/** Runs when the screen has been scrolled to within 100 px of its end. */
export const onReachBottom = (run: Hooks['reachBottom']) => hook('reachBottom', run)
/** Sets the card with which this screen is shared. */
export function onShare(make: () => ShareCard): void {
  thisPage().share.value = make
}
