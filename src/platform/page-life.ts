import { getCurrentInstance, inject, onBeforeMount, onScopeDispose, onUnmounted, type InjectionKey } from 'vue'
import type { Hooks, ShareCard } from './page'
import type { Page } from './pages'

// What a screen, and any component in it, calls in its setup.

export const pageKey: InjectionKey<Page> = Symbol('page')

/** The screen that this component belongs to. */
export function thisPage(): Page {
  const page = inject(pageKey)
  if (!page) throw new Error('outside a screen')
  return page
}

/**
 * Whether the person is still at what calls this in its setup: its screen is on top, and it has not been closed there,
 * as a popup may be. Who has left pays nothing and is asked nothing.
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
 * Runs before the first drawing, with the screen's query. When what `run` awaits fails, the screen offers to load
 * again: `run` then runs once more, in the screen as it is.
 */
export function onLoad(run: Hooks['load']): void {
  const page = thisPage()
  hook('load', run)
  onBeforeMount(() => page.runLoad(run, page.options))
}
export const onReady = (run: Hooks['ready']) => hook('ready', run)
export const onShow = (run: Hooks['show']) => hook('show', run)
/** Runs each time the person comes back to the screen: for what he finds open, lit or asked. What he reads is `keepFresh`. */
export function onReturn(run: () => void): void {
  // A popup opens on a screen that is seen already.
  let isOpen = thisPage().shown
  onShow(() => {
    if (isOpen) run()
    isOpen = true
  })
}
/** Reads anew what the screen shows, when something that was done here or elsewhere may have changed it. */
export const onFresh = (read: Hooks['fresh']) => hook('fresh', read)
/** Reads what the screen shows: before the first drawing, on each return, and when it may have changed. */
export function keepFresh(read: () => unknown): void {
  const reading = () => read()
  onLoad(reading)
  onReturn(reading)
  onFresh(reading)
}
export const onHide = (run: Hooks['hide']) => hook('hide', run)
export const onUnload = (run: () => void) => onUnmounted(run, getCurrentInstance())
export const onPageScroll = (run: Hooks['scroll']) => hook('scroll', run)
/** The pull-down indicator stays until what `run` returns has settled. */
export const onPullDown = (run: Hooks['pullDown']) => hook('pullDown', run)
/** Runs when the screen has been scrolled to within 100 px of its end. */
export const onReachBottom = (run: Hooks['reachBottom']) => hook('reachBottom', run)
/** The card under which this screen is shared. */
export function onShare(make: () => ShareCard): void {
  thisPage().share.value = make
}
