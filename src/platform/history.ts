import { nextTick, watch } from 'vue'
import type { Path } from '../routes'
import { firstView } from './first-view'
import type * as Pages from './pages'
import { routeText } from './route-text'
import { stack, topOverlay, topPage } from './stack'

// Mirrors the screen stack in the browser's history. `depth` is the position of the current history entry, `base` the
// position of the stack's first screen. While a popup is open there is one more entry, so that the back button closes the
// popup instead of leaving the screen.

let depth = 0
let base = 0
let mirroring = false
/** How many entries the browser's back button has left ahead of the current one, until the next tap. */
let ahead = 0
/** A picker's choice for the screen below, which has not been opened since the reload. */
let waitingChoice: ((exposed: never) => void) | undefined

/** Called when a link has opened a screen in the running app. */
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

/** Starts to follow the browser's buttons and address bar. `moves` are passed in because `pages.ts` imports this file. */
export function startHistory(moves: Moves): void {
  addEventListener('popstate', () => followHistory(moves))
  const tapped = () => {
    ahead = 0
  }
  addEventListener('click', tapped, true)
  // After rendering, because a popup often replaces another one, which needs no history entry.
  watch(topOverlay, mirrorStack, { flush: 'post' })
  depth = historyDepth()
  // The popup that was open before the reload is gone: `mirrorStack` goes back from its entry.
  base = depth - Number(isOverlayEntry())
  if (isOverlayEntry()) history.replaceState({ depth }, '')
}

/** True if the history has screens from before a reload. */
export const hasEarlier = () => base > 0
export const goToEarlier = (count: number) => history.go(base - depth - Math.min(count, base))
export const keepForEarlier = (tell: (exposed: never) => void) => {
  waitingChoice = tell
}

export async function mirrorStack(): Promise<void> {
  // A tab is always the first entry, also after a reload: "back" then leaves the app.
  if (stack[0]?.settings.isTab) base = 0
  if (mirroring || !stack.length) return
  mirroring = true
  try {
    await writeHistory()
  } catch {
    // Some browsers allow only a hundred entries in 30 seconds.
    setTimeout(mirrorStack, 10000)
    mirroring = false
  }
}

async function writeHistory(): Promise<void> {
  if (firstView()) await firstView()
  // `popstate` can take seconds on a busy phone, but it never comes for the entries that an embedded page has added.
  const patience = document.querySelector('iframe') ? 500 : 5000
  while (!history.state || depth !== lastDepth() || location.hash !== address(stack.at(-1)!)) {
    // Chrome's back button skips entries that are added without a tap. So if something stays open after "back", go forward to
    // its old entry.
    const steps = Math.min(lastDepth() - depth, ahead)
    if (steps) {
      const moved = new Promise(resolve => {
        addEventListener('popstate', resolve, { once: true })
        setTimeout(resolve, patience)
      })
      history.go(steps)
      await moved
      depth = historyDepth()
      ahead = 0
    }
    history.replaceState(...entryAt(depth))
    for (; depth < lastDepth(); depth++) history.pushState(...entryAt(depth + 1))
  }
  // Reset here and not after the caller's `await`: a change of the stack in between would not be mirrored.
  mirroring = false
}

/** Follows the browser's back and forward buttons and its address bar. */
function followHistory({ change, open, openPath, relaunch }: Moves): void {
  if (mirroring) return
  if (!history.state) {
    // An entry without state: the user has typed an address or followed a link.
    history.replaceState({ depth: ++depth }, '')
    if (openPath(location.hash.slice(1))) linkFollowed()
    else void mirrorStack()
    return
  }
  const moved = historyDepth() - depth
  depth += moved
  ahead = Math.max(0, -moved)
  const overlay = topOverlay.value
  if (moved === -1 && overlay) {
    overlay.close()
    // Needed if the popup stays open.
    void nextTick(mirrorStack)
  } else if (moved > 0 && isOverlayEntry()) void mirrorStack()
  else if (moved < 0 && depth >= base) change(stack.slice(0, depth - base + 1))
  else {
    // The screen is not in the stack: it is from before a reload, or the user goes forward to a closed one.
    if (depth < base) base = depth
    const path = location.hash.slice(1) as Path
    if (!(moved > 0 && open(path))) {
      base = depth
      relaunch(path)
      if (moved < 0) topPage.value!.choice = waitingChoice
      waitingChoice = undefined
    }
  }
}
