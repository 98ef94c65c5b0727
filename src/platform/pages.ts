import {
  computed,
  getCurrentInstance,
  inject,
  markRaw,
  nextTick,
  onBeforeMount,
  onScopeDispose,
  onUnmounted,
  ref,
  shallowReactive,
  shallowRef,
  watch,
  type Component,
  type InjectionKey,
  type MaybeRef,
  type ShallowRef
} from 'vue'
import { parseRoute, routeText, type Query, type QueryInput } from './route-text'

/**
 * The page stack. It keeps every open screen alive, bottom first; tab screens stay alive beside it once they have
 * been visited. The browser's history mirrors the stack, so that its back button and a reload do what they say.
 */
export interface RouteSettings {
  /** One of the root screens between which the tab bar switches. */
  isTab?: boolean
  /** Pulling the whole screen down runs its pull-down hook. */
  pullsDown?: boolean
  /** Stands at the foot while the screen is being fetched. */
  foot?: Component
}

export interface PageTable {
  entry: string
  settings: (route: string) => RouteSettings | undefined
  load: (route: string) => Promise<Component>
}

/** An open screen as others see it: `exposed` is what the screen passes to defineExpose. */
export interface OpenPage<Exposed = unknown> {
  readonly route: string
  readonly options: Query
  readonly exposed: Exposed
}

/** What a screen passes to defineExpose so that others find this: `defineExpose({ … } satisfies Offer<ImConsult>)`. */
export type Offer<Exposed> = { [Name in keyof Exposed]: MaybeRef<Exposed[Name]> }

export interface ShareCard {
  title: string
  path?: string
  imageUrl?: string
}

interface Hooks {
  load: (options: Query) => unknown
  ready: () => void
  show: () => void
  hide: () => void
  return: () => void
  scroll: (top: number) => void
  pullDown: () => unknown
  reachBottom: () => void
}

export class Page implements OpenPage {
  private static count = 0
  readonly id = ++Page.count
  exposed: unknown = null
  readonly component: ShallowRef<Component | null> = shallowRef(null)
  readonly failed = ref(false)
  /** How many load hooks are under way. */
  readonly loading = ref(0)
  /** The screen is there, but not all of it: a load hook has failed, or a part could not be drawn. */
  readonly isIncomplete = ref(false)
  readonly share: ShallowRef<(() => ShareCard) | null> = shallowRef(null)
  element: HTMLElement | null = null
  /** What a picker handed over while this screen was not there. */
  choice: ((exposed: never) => void) | undefined
  private mounted = false
  shown = false
  private readonly hooks = new Map<keyof Hooks, Set<Hooks[keyof Hooks]>>()
  /** The load hooks that have failed, with the query they had and the reason. */
  private readonly failedLoads = new Map<Hooks['load'], { options: Query; error: unknown }>()

  /** With `isWaiting` the screen begins when it is first shown. */
  constructor(
    readonly route: string,
    readonly options: Query,
    readonly settings: RouteSettings,
    private isWaiting = false
  ) {
    if (!isWaiting) this.load()
  }

  load(): void {
    this.failed.value = false
    const known = components.get(this.route)
    if (known) {
      this.component.value = known
      return
    }
    table.load(this.route).then(
      component => {
        components.set(this.route, markRaw(component))
        this.component.value = component
      },
      error => {
        console.error('screen', this.route, error)
        this.failed.value = true
      }
    )
  }

  /** Takes away a screen that cannot be drawn. `load` begins it anew. */
  fail(): void {
    this.failed.value = true
    this.isIncomplete.value = this.mounted = this.shown = false
    this.failedLoads.clear()
  }

  async runLoad(run: Hooks['load'], options: Query): Promise<void> {
    this.loading.value++
    try {
      await run(options)
    } catch (error) {
      if (this.hooks.get('load')?.has(run)) {
        this.failedLoads.set(run, { options, error })
        this.isIncomplete.value = true
      }
      throw error
    } finally {
      this.loading.value--
    }
  }

  /** Runs every load hook again. */
  runLoads(options: Query): void {
    for (const run of this.hooks.get('load') ?? []) void this.runLoad(run as Hooks['load'], options)
  }

  /** What this error kept away has been loaded in another way. */
  recover(from: unknown): void {
    for (const [run, { error }] of this.failedLoads) {
      if (error !== from) continue
      this.failedLoads.delete(run)
      this.isIncomplete.value = this.failedLoads.size > 0
    }
  }

  /** Loads what is missing. The screen stays, and with it what a person has typed or picked there. */
  complete(): void {
    const missing = [...this.failedLoads]
    this.failedLoads.clear()
    this.isIncomplete.value = false
    for (const [run, { options }] of missing) void this.runLoad(run, options)
    if (!missing.length) this.runLoads(this.options)
  }

  on<Name extends keyof Hooks>(name: Name, hook: Hooks[Name]): () => void {
    const hooks = this.hooks.get(name) ?? new Set()
    this.hooks.set(name, hooks.add(hook))
    return () => hooks.delete(hook)
  }

  run<Name extends keyof Hooks>(name: Name, ...values: Parameters<Hooks[Name]>): unknown[] {
    return [...(this.hooks.get(name) ?? [])].map(hook => (hook as (...given: unknown[]) => unknown)(...values))
  }

  whenMounted(exposed: unknown): void {
    this.exposed = exposed
    this.mounted = true
    this.updateShown()
    this.run('ready')
    // What the screen loads must not write over it.
    if (this.choice)
      watch(
        this.loading,
        count => {
          if (count) return
          this.choice?.(exposed as never)
          this.choice = undefined
        },
        { immediate: true }
      )
  }

  /** Runs the show or hide hook when what a person sees has changed. */
  updateShown(): void {
    const isTop = this === topPage.value
    if (isTop && this.isWaiting) {
      this.isWaiting = false
      this.load()
    }
    const shown = this.mounted && isTop && document.visibilityState === 'visible'
    if (shown === this.shown) return
    this.shown = shown
    this.run(shown ? 'show' : 'hide')
  }

  /** Whether the person is still here. What answers late asks this, or goes on by the functions below, which ask it. */
  get isOnTop(): boolean {
    return this === topPage.value
  }

  open(path: string, query?: QueryInput): boolean {
    return this.isOnTop && open(path, query)
  }

  redirect(path: string, query?: QueryInput): boolean {
    return this.isOnTop && redirect(path, query)
  }

  back(count = 1): void {
    if (this.isOnTop) back(count)
  }
}

let table: PageTable
const components = new Map<string, Component>()
const tabs = shallowReactive<Page[]>([])
const stack = shallowReactive<Page[]>([])
const topPage = computed(() => stack.at(-1))

/** Every screen that is kept alive. */
export const livePages = computed(() => [...tabs, ...stack.filter(page => !tabs.includes(page))])

export function startPages(pageTable: PageTable): void {
  table = pageTable
  document.addEventListener('visibilitychange', updateShown)
  addEventListener('popstate', followHistory)
  addEventListener('online', () => {
    for (const page of livePages.value) if (page.failed.value) page.load()
  })
  depth = historyDepth()
  // The entry of a popup that was open before a reload is given back.
  base = depth - Number(isOverlayEntry())
  history.replaceState({ depth }, '')
  if (!relaunch(location.hash.slice(1))) relaunch(table.entry)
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

let untold: ((exposed: never) => void) | undefined

/**
 * Hands a picker's choice to the screen below, before going back to it. After a reload that screen is not there yet:
 * it gets the choice as soon as it stands again. False when there is none.
 */
export function tellBelow<Exposed>(tell: (exposed: Exposed) => void): boolean {
  const below = pageBelow<Exposed>()
  if (below) tell(below.exposed)
  else if (base > 0) untold = tell
  return Boolean(below) || base > 0
}

/** Opens a screen on top. False, and nothing happens, when the path names no screen or a tab. */
export function open(path: string, query?: QueryInput): boolean {
  const page = makePage(path, query)
  return Boolean(page && !page.settings.isTab && change(() => stack.push(page)))
}

/** Opens a component in the place of a route's screen, as the tests do. */
export function openComponent(component: Component, route: string): void {
  components.set(route, markRaw(component))
  change(() => stack.push(markRaw(new Page(route, {}, {}))))
}

/** Replaces the top screen, and the one below when that is the same as the new one: nobody goes back to it twice. */
export function redirect(path: string, query?: QueryInput): boolean {
  const page = makePage(path, query)
  const below = stack.at(-2)
  const replaced = page && below && address(below) === address(page) ? 2 : 1
  return Boolean(page && !page.settings.isTab && change(() => stack.splice(-replaced, replaced, page)))
}

/** Closes every screen and opens this one, which may be a tab and may have a query. */
export function relaunch(path: string, query?: QueryInput): boolean {
  const page = makePage(path, query)
  return Boolean(
    page &&
    change(() => {
      tabs.splice(0, tabs.length, ...(page.settings.isTab ? [page] : []))
      stack.splice(0, stack.length, page)
    })
  )
}

/** Shows a tab, as it was left. */
export function switchTab(path: string): boolean {
  const { route } = parseRoute(path)
  const page = tabs.find(tab => tab.route === route) ?? makePage(route)
  return Boolean(
    page?.settings.isTab &&
    change(() => {
      if (!tabs.includes(page)) tabs.push(page)
      stack.splice(0, stack.length, page)
    })
  )
}

/** Closes all that lies below the top screen, the tabs too: each begins anew when it is shown again. */
export function renewPages(): void {
  stack.splice(
    0,
    stack.length,
    ...stack.map(page =>
      page === topPage.value ? page : markRaw(new Page(page.route, page.options, page.settings, true))
    )
  )
  tabs.splice(0, tabs.length, ...stack.filter(({ settings }) => settings.isTab))
}

/** Opens a path that arrived as data: a tab is switched to, anything else opened on top. */
export function openPath(path: string): boolean {
  return open(path) || switchTab(path)
}

/**
 * Closes the top screens. Below the last one are those from before a reload, or else the home tab: only the person
 * himself leaves the app.
 */
export function back(count = 1): void {
  if (stack.length === 1) {
    if (base > 0) history.go(base - depth - Math.min(count, base))
    else switchTab(table.entry)
    return
  }
  change(() => stack.splice(Math.max(1, stack.length - count)))
}

/** The way out of a screen that shows none of its own. */
export function leave(): void {
  if (stack.length > 1) back()
  else switchTab(table.entry)
}

/** What the person began on another screen has changed something: the one he looks at reads anew what it shows. */
export function refreshTop(): void {
  topPage.value?.run('return')
}

/** Fetches the screens of these routes ahead of their first use. */
export async function preloadPages(routes: string[]): Promise<void> {
  for (const route of routes) {
    if (!components.has(route))
      await table.load(route).then(
        component => components.set(route, markRaw(component)),
        () => {}
      )
  }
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

function change(act: () => void): true {
  const left = topPage.value
  act()
  if (topPage.value !== left)
    overlays.filter(({ page, isGlobal }) => isGlobal && page === left).forEach(({ close }) => close())
  updateShown()
  void mirrorStack()
  return true
}

function updateShown(): void {
  // Hide runs before show, whichever screen stands first.
  const top = topPage.value
  for (const page of livePages.value) if (page !== top) page.updateShown()
  top?.updateShown()
}

// What lies over a screen: popups, dialogs, pictures. The phone's back button closes the last one first.

interface Overlay {
  page: Page | undefined
  close: () => void
  isGlobal: boolean
}
const overlays: Overlay[] = []
const topOverlay = () => overlays.findLast(({ page }) => page === topPage.value)

function addOverlay(overlay: Overlay): () => void {
  overlays.push(overlay)
  void mirrorStack()
  return () => {
    const at = overlays.indexOf(overlay)
    if (at < 0) return
    overlays.splice(at, 1)
    void mirrorStack()
  }
}

/** For what is drawn outside the screens: it is closed with the screen that it covers. Call the result once it is closed. */
export const coverPage = (close: () => void) => addOverlay({ page: topPage.value, close, isGlobal: true })

/** For a popup in a screen, which stays with it: the back button calls `close` while it is open. */
export function useOverlay(isOpen: () => boolean, close: () => void): void {
  const page = thisPage()
  let release: (() => void) | undefined
  watch(
    isOpen,
    opened => {
      release?.()
      release = opened ? addOverlay({ page, close, isGlobal: false }) : undefined
    },
    { immediate: true }
  )
  onUnmounted(() => release?.())
}

// The browser's history. `depth` is the place of its current entry, `base` that of the stack's first screen.
// While something lies over the top screen, one more entry stands above, so that the back button has a step to take.

let depth = 0
let base = 0
let mirroring = false

const historyDepth = () => (history.state as { depth?: number } | null)?.depth ?? 0
const isOverlayEntry = () => Boolean((history.state as { isOverlay?: boolean } | null)?.isOverlay)
const lastDepth = () => base + stack.length - 1 + Number(Boolean(topOverlay()))
const entryAt = (at: number) =>
  [{ depth: at, isOverlay: at >= base + stack.length }, '', address(stack[at - base] ?? stack.at(-1)!)] as const
const address = (page: Page) => `#${routeText(page.route, page.options)}`

async function mirrorStack(): Promise<void> {
  if (mirroring || !stack.length) return
  mirroring = true
  while (depth !== lastDepth() || location.hash !== address(stack.at(-1)!)) {
    const surplus = depth - lastDepth()
    if (surplus > 0) {
      // Steps that an embedded page has taken stand in the same history; going over them tells the app nothing.
      const moved = new Promise(resolve => {
        addEventListener('popstate', resolve, { once: true })
        setTimeout(resolve, 500)
      })
      history.go(-surplus)
      await moved
      depth = historyDepth()
    }
    history.replaceState(...entryAt(depth))
    while (depth < lastDepth()) history.pushState(...entryAt(++depth))
  }
  mirroring = false
}

/** The person moved through the history himself. */
function followHistory(): void {
  if (mirroring) return
  if (!history.state) {
    // He typed an address or followed a link, for which the browser has added an entry.
    history.replaceState({ depth: ++depth }, '')
    if (!openPath(location.hash.slice(1))) void mirrorStack()
    return
  }
  const moved = historyDepth() - depth
  depth += moved
  const overlay = topOverlay()
  if (moved === -1 && overlay) {
    overlay.close()
    // One that stays open gets its entry again.
    void nextTick(mirrorStack)
  } else if (moved > 0 && isOverlayEntry()) void mirrorStack()
  else if (moved < 0 && depth >= base) change(() => stack.splice(depth - base + 1))
  else {
    // A screen that this run of the app has not open: one from before a reload, or the way forward again.
    if (depth < base) base = depth
    const path = location.hash.slice(1)
    if (!(moved > 0 && open(path))) {
      base = depth
      relaunch(path)
      if (moved < 0) topPage.value!.choice = untold
      untold = undefined
    }
  }
}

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
/** Runs each time the person comes back to the screen, and when something he did elsewhere takes effect only now. */
export function onReturn(run: Hooks['return']): void {
  // A popup opens on a screen that is seen already.
  let isOpen = thisPage().shown
  hook('return', run)
  onShow(() => {
    if (isOpen) run()
    isOpen = true
  })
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
