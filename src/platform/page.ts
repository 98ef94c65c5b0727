import { ref, shallowRef, watch, type Component, type MaybeRef, type ShallowRef } from 'vue'
import { TransportError } from './network'
import { startAnew } from './new-version'
import { retrying } from './retry'
import type { Query } from './route-text'
import { fetchScreen, screenAtHand } from './screen-code'
import { topPage } from './stack'

export interface RouteSettings {
  /** The tab bar shows this screen. */
  isTab?: boolean
  /** Pulling the screen down runs its `onPullDown` hook. */
  pullsDown?: boolean
  /** The screen is dark up to its top, such as a video player. */
  isDark?: boolean
  /** Shown at the bottom while the screen's code is loading, and if the screen cannot be shown. */
  foot?: Component
}

/** An open screen as other screens see it. `exposed` is what the screen passes to `defineExpose`. */
export interface OpenPage<Exposed = unknown> {
  readonly route: string
  readonly options: Query
  readonly exposed: Exposed
}

/** Checks that a screen exposes an interface: `defineExpose({ … } satisfies Offer<ImConsult>)`. */
export type Offer<Exposed> = { [Name in keyof Exposed]: MaybeRef<Exposed[Name]> }

export interface ShareCard {
  title: string
  path?: string
  imageUrl?: string
}

export interface Hooks {
  load: (options: Query) => unknown
  ready: () => void
  show: () => void
  hide: () => void
  fresh: () => void
  scroll: (top: number) => void
  pullDown: () => unknown
  reachBottom: () => void
}

/** The life cycle of one screen: loads its code, runs its hooks, and repeats failed loads. */
export class PageLife implements OpenPage {
  private static count = 0
  readonly id = ++PageLife.count
  exposed: unknown = null
  readonly component: ShallowRef<Component | null> = shallowRef(null)
  readonly failed = ref(false)
  /** How many load hooks are running. */
  readonly loading = ref(0)
  /** True if a load hook has failed or a component could not be rendered. The screen then offers to load again. */
  readonly isIncomplete = ref(false)
  readonly share: ShallowRef<(() => ShareCard) | null> = shallowRef(null)
  element: HTMLElement | null = null
  /** A picker's choice that arrived before this screen was mounted. */
  choice: ((exposed: never) => void) | undefined
  /** Returns true while the screen's form has unsaved input. */
  holds: (() => boolean) | undefined
  private mounted = false
  shown = false
  private readonly hooks = new Map<keyof Hooks, Set<Hooks[keyof Hooks]>>()
  /** The failed load hooks with their errors. */
  private readonly failedLoads = new Map<Hooks['load'], unknown>()

  /** With `isWaiting` the screen's code is loaded when the screen is first shown. */
  constructor(
    readonly route: string,
    readonly options: Query,
    readonly settings: RouteSettings,
    private isWaiting = false
  ) {
    if (!isWaiting) this.fetch()
  }

  /** Loads the screen's code and then mounts the screen. */
  fetch(): void {
    this.failed.value = false
    const known = screenAtHand(this.route)
    if (known) {
      this.component.value = known
      return
    }
    fetchScreen(this.route).then(
      component => {
        this.component.value = component
      },
      async error => {
        console.error('screen', this.route, error)
        this.failed.value = !(this.isOnTop && (await startAnew()))
      }
    )
  }

  /** Removes a screen that cannot be rendered. `fetch` starts it again. */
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
        this.failedLoads.set(run, error)
        this.isIncomplete.value = true
        if (error instanceof TransportError && this.shown) this.again.later()
      }
      throw error
    } finally {
      this.loading.value--
    }
  }

  /** Clears the load hooks that failed with this error: their data has been loaded in another way. */
  recover(from: unknown): void {
    for (const [run, error] of this.failedLoads) {
      if (error !== from) continue
      this.failedLoads.delete(run)
      this.isIncomplete.value = this.failedLoads.size > 0
    }
  }

  /** Runs the failed load hooks again, or all if none has failed. The screen stays mounted and keeps the user's input. */
  complete(): Promise<void>[] {
    const missing = this.failedLoads.size ? this.failedLoads.keys() : (this.hooks.get('load') ?? [])
    const runs = [...missing] as Hooks['load'][]
    this.failedLoads.clear()
    this.isIncomplete.value = false
    return runs.map(run => this.runLoad(run, this.options))
  }

  private readonly lostReadings = new Set<() => unknown>()
  private readonly again = retrying(() => void this.readAgain(), 4000)

  /** Repeats `reading`, which has failed for lack of network, after a pause or when the network returns. */
  readLater(reading: () => unknown): void {
    this.lostReadings.add(reading)
    if (this.shown) this.again.later()
  }

  /** Cancels `readLater`. */
  forget(reading: () => unknown): void {
    this.lostReadings.delete(reading)
  }

  /** Repeats what has failed for lack of network. */
  async readAgain(): Promise<void> {
    if (!this.shown) return
    const isLoadLost = () => [...this.failedLoads.values()].some(error => error instanceof TransportError)
    const loads = isLoadLost() ? this.complete() : []
    // `complete` may have started some of them, which removes them from `lostReadings`.
    const readings = [...this.lostReadings]
    this.lostReadings.clear()
    await Promise.allSettled([...loads, ...readings.map(reading => reading())])
    // All has been loaded: the next failure begins with the shortest pause again.
    if (!isLoadLost() && !this.lostReadings.size) this.again.reset()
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
    // Wait until the screen has loaded: its data would overwrite the choice.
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

  /** Runs the show or hide hook if the screen has become visible or hidden. */
  updateShown(): void {
    if (this.isOnTop && this.isWaiting) {
      this.isWaiting = false
      this.fetch()
    }
    const shown = this.mounted && this.isOnTop && document.visibilityState === 'visible'
    if (shown === this.shown) return
    this.shown = shown
    this.run(shown ? 'show' : 'hide')
    this.again.stop()
    this.again.reset()
    void this.readAgain()
  }

  /** True while the user is on this screen. Check it after an await, before navigating or opening a dialog. */
  get isOnTop(): boolean {
    return (topPage.value as PageLife | undefined) === this
  }
}
