import { ref, shallowRef, watch, type Component, type MaybeRef, type ShallowRef } from 'vue'
import { TransportError } from './network'
import { startAnew } from './new-version'
import { retrying } from './retry'
import type { Query } from './route-text'
import { fetchScreen, screenAtHand } from './screen-code'
import { topPage } from './stack'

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

/** The life of one screen: its code is fetched, its load hooks run, it comes, goes and ends. */
export class PageLife implements OpenPage {
  private static count = 0
  readonly id = ++PageLife.count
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
  /** Whether the person has not saved yet what he has filled in. */
  holds: (() => boolean) | undefined
  private mounted = false
  shown = false
  private readonly hooks = new Map<keyof Hooks, Set<Hooks[keyof Hooks]>>()
  /** The load hooks that have failed, with the reason. */
  private readonly failedLoads = new Map<Hooks['load'], unknown>()

  /** With `isWaiting` the screen begins when it is first shown. */
  constructor(
    readonly route: string,
    readonly options: Query,
    readonly settings: RouteSettings,
    private isWaiting = false
  ) {
    if (!isWaiting) this.fetch()
  }

  /** Gets the code of the screen, which begins as soon as that is there. */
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

  /** Takes away a screen that cannot be drawn. `fetch` begins it anew. */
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

  /** What this error kept away has been loaded in another way. */
  recover(from: unknown): void {
    for (const [run, error] of this.failedLoads) {
      if (error !== from) continue
      this.failedLoads.delete(run)
      this.isIncomplete.value = this.failedLoads.size > 0
    }
  }

  /** Loads what is missing. The screen stays, and with it what a person has typed or picked there. */
  complete(): Promise<void>[] {
    const missing = this.failedLoads.size ? this.failedLoads.keys() : (this.hooks.get('load') ?? [])
    const runs = [...missing] as Hooks['load'][]
    this.failedLoads.clear()
    this.isIncomplete.value = false
    return runs.map(run => this.runLoad(run, this.options))
  }

  private readonly lostReadings = new Set<() => unknown>()
  private readonly again = retrying(() => void this.readAgain(), 4000)

  /** The line has lost this reading. It alone comes again when the line is back, or may be. */
  readLater(reading: () => unknown): void {
    this.lostReadings.add(reading)
    if (this.shown) this.again.later()
  }

  /** It is being read, or no longer needed. */
  forget(reading: () => unknown): void {
    this.lostReadings.delete(reading)
  }

  /** Reads what a lost line has kept from the screen, and nothing else. */
  async readAgain(): Promise<void> {
    if (!this.shown) return
    const isLoadLost = () => [...this.failedLoads.values()].some(error => error instanceof TransportError)
    const loads = isLoadLost() ? this.complete() : []
    // The load hooks may have begun some of them already.
    const readings = [...this.lostReadings]
    this.lostReadings.clear()
    await Promise.allSettled([...loads, ...readings.map(reading => reading())])
    // It is all there: what is lost from now on is another matter.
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

  /** Whether the person is still here. What answers late asks this. */
  get isOnTop(): boolean {
    return (topPage.value as PageLife | undefined) === this
  }
}
