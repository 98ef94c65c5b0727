import { nextTick, watch } from 'vue'
import type { Path } from '../routes'
import { firstView } from './first-view'
import type * as Pages from './pages'
import { routeText } from './route-text'
import { stack, topOverlay, topPage } from './stack'

// The browser's history. `depth` is the place of its current entry, `base` that of the stack's first screen.
// While something lies over the top screen, one more entry stands above, so that the back button has a step to take.

let depth = 0
let base = 0
let mirroring = false
/** What a picker handed over for the screen below, which this run of the app has not open. */
let untold: ((exposed: never) => void) | undefined

/** Runs when a link has brought the person to a screen of the running app. */
let linkFollowed = () => {}
export const onLinkFollowed = (run: () => void) => {
  linkFollowed = run
}

const historyDepth = () => (history.state as { depth?: number } | null)?.depth ?? 0
const isOverlayEntry = () => Boolean((history.state as { isOverlay?: boolean } | null)?.isOverlay)
const lastDepth = () => base + stack.length - 1 + Number(Boolean(topOverlay.value))
const entryAt = (at: number) =>
  [{ depth: at, isOverlay: at >= base + stack.length }, '', address(stack[at - base] ?? stack.at(-1)!)] as const
export const address = (page: Pages.Page) => `#${routeText(page.route, page.options)}`

type Moves = Pick<typeof Pages, 'change' | 'open' | 'openPath' | 'relaunch'>

/** `moves` are what the person may do by the browser's buttons and its address bar. */
export function startHistory(moves: Moves): void {
  addEventListener('popstate', () => followHistory(moves))
  // Not at once: a popup often takes the place of another, and that is no step.
  watch(topOverlay, mirrorStack, { flush: 'post' })
  depth = historyDepth()
  // The entry of a popup that was open before a reload is given back.
  base = depth - Number(isOverlayEntry())
  if (isOverlayEntry()) history.replaceState({ depth }, '')
}

/** Whether screens from before a reload lie below the stack. */
export const hasEarlier = () => base > 0
export const goToEarlier = (count: number) => history.go(base - depth - Math.min(count, base))
export const keepForEarlier = (tell: (exposed: never) => void) => {
  untold = tell
}

export async function mirrorStack(): Promise<void> {
  if (mirroring || !stack.length) return
  mirroring = true
  try {
    await writeHistory()
  } catch {
    // Some browsers take no more than a hundred entries in half a minute.
    setTimeout(mirrorStack, 10000)
    mirroring = false
  }
}

async function writeHistory(): Promise<void> {
  if (firstView()) await firstView()
  while (!history.state || depth !== lastDepth() || location.hash !== address(stack.at(-1)!)) {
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
    for (; depth < lastDepth(); depth++) history.pushState(...entryAt(depth + 1))
  }
  // At once: what moves the stack a moment later has to be mirrored too.
  mirroring = false
}

/** The person moved through the history himself. */
function followHistory({ change, open, openPath, relaunch }: Moves): void {
  if (mirroring) return
  if (!history.state) {
    // He typed an address or followed a link, for which the browser has added an entry.
    history.replaceState({ depth: ++depth }, '')
    if (openPath(location.hash.slice(1))) linkFollowed()
    else void mirrorStack()
    return
  }
  const moved = historyDepth() - depth
  depth += moved
  const overlay = topOverlay.value
  if (moved === -1 && overlay) {
    overlay.close()
    // One that stays open gets its entry again.
    void nextTick(mirrorStack)
  } else if (moved > 0 && isOverlayEntry()) void mirrorStack()
  else if (moved < 0 && depth >= base) change(stack.slice(0, depth - base + 1))
  else {
    // A screen that this run of the app has not open: one from before a reload, or the way forward again.
    if (depth < base) base = depth
    const path = location.hash.slice(1) as Path
    if (!(moved > 0 && open(path))) {
      base = depth
      relaunch(path)
      if (moved < 0) topPage.value!.choice = untold
      untold = undefined
    }
  }
}
