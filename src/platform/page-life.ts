import {
  getCurrentInstance,
  inject,
  onBeforeMount,
  onScopeDispose,
  onUnmounted,
  ref,
  shallowRef,
  watch,
  type Component,
  type InjectionKey,
  type MaybeRef,
  type ShallowRef
} from 'vue'
import type { Path } from '../routes'
import { startAnew } from './new-version'
import { back, loadedScreen, loadScreen, open, redirect, topPage } from './pages'
import { retrying } from './retry'
import type { Query, QueryInput } from './route-text'

/** The life of one screen, from its first drawing to its closing, and what its parts call to take part in it. */
export interface RouteSettings {
  /** One of the root screens between which the tab bar switches. */
  isTab?: boolean
  /** Pulling the whole screen down runs its pull-down hook. */
  pullsDown?: boolean
  /** Stands at the foot while the screen is being fetched. */
  foot?: Component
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
  line: () => void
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
  /** Asked before the person goes back from here. */
  mayLeave: (() => Promise<boolean>) | undefined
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
    const known = loadedScreen(this.route)
    if (known) {
      this.component.value = known
      return
    }
    loadScreen(this.route).then(
      component => {
        this.component.value = component
      },
      async error => {
        console.error('screen', this.route, error)
        this.failed.value = !(this.isOnTop && (await startAnew()))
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

  private isStale = false
  private readonly again = retrying(() => this.readAgain(), 4000)

  /** A lost line has kept something from this screen. It asks again when the line is back, or may be. */
  readLater(): void {
    this.isStale = true
    if (this.shown) this.again.later()
  }

  /** Reads again what a lost line has kept from the screen, if anything. On a return the rest is on its way already. */
  readAgain(isReturning = false): void {
    if (!this.isStale || !this.shown) return
    this.isStale = false
    if (this.failedLoads.size) this.complete()
    else if (!isReturning) this.run('return')
    this.run('line')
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
    this.again.stop()
    this.again.reset()
    this.readAgain(true)
  }

  /** Whether the person is still here. What answers late asks this, or goes on by the functions below, which ask it. */
  get isOnTop(): boolean {
    return this === topPage.value
  }

  open(path: Path, query?: QueryInput): boolean {
    return this.isOnTop && open(path, query)
  }

  redirect(path: Path, query?: QueryInput): boolean {
    return this.isOnTop && redirect(path, query)
  }

  back(count = 1): void {
    if (this.isOnTop) back(count)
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
/** Runs when the line is back, if it has kept something from this screen. */
export const onLineReturn = (run: Hooks['line']) => hook('line', run)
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
