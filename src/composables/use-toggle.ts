import { onScopeDispose, watch } from 'vue'
import type { Reply } from '../api/action'
import { dialogs, showToast } from '../platform/dialogs'
import { TransportError } from '../platform/network'
import { state } from '../store'
import { askUntilKnown } from '../utils/ask-until-known'
import { toLoginFun } from '../utils/member/session'

/**
 * What a member turns on and off by one action: a like, a follow, a pinned group. On a tap the entry changes at once; when
 * the service refuses, or cannot be reached, it is as before. A guest signs in first.
 *
 * What more than one screen may show is loaded through `marked`, and named by `showMarks` while it is shown: then it is
 * the same everywhere, and a tap does what the control says.
 */
export interface Mark {
  /** the same for every place that shows it */
  name: string
  isOn: () => unknown
  flip: () => void
  /** turns it on or off at the service */
  send: () => Promise<Reply>
  /** what the service has of it: 0 or 1 */
  read: () => Promise<unknown>
}

/** What is known of a mark. */
interface Known {
  isOn: boolean
  /** What was asked for earlier may not know it yet. Endless while a change is being sent. */
  since: number
  /** A reply was lost, and the service could not be asked what it has. */
  isUnsure?: boolean
}
const known = new Map<string, Known>()
watch(
  () => state.MemberID,
  () => known.clear(),
  { flush: 'sync' }
)

const turn = (mark: Mark, isOn: boolean) => {
  if (Boolean(mark.isOn()) !== isOn) mark.flip()
}

/** The marks that are shown, on top or below. */
const shown = new Set<() => Mark[]>()
function showKnown(): void {
  for (const mark of [...shown].flatMap(marks => marks())) {
    const last = known.get(mark.name)
    if (last) turn(mark, last.isOn)
  }
}

/** Keeps these marks as they are known, wherever they are changed. */
export function showMarks(marks: () => Mark[]): void {
  shown.add(marks)
  onScopeDispose(() => shown.delete(marks))
}

/** Completes with what is asked for here, whose marks are as the member has left them meanwhile. */
export async function marked<Result>(
  asked: Promise<Result>,
  marksOf: (result: Result) => Mark[] | undefined
): Promise<Result> {
  const since = performance.now()
  const result = await asked
  for (const mark of marksOf(result) ?? []) {
    const last = known.get(mark.name)
    if (last && last.since > since) turn(mark, last.isOn)
    else known.set(mark.name, { isOn: Boolean(mark.isOn()), since })
  }
  showKnown()
  return result
}

/** Completes with whether the change stands. */
export async function toggle(mark: Mark): Promise<boolean> {
  if (!state.MemberID) {
    toLoginFun()
    return false
  }
  const { MemberID } = state
  const { name, send, read } = mark
  const before = Boolean(mark.isOn())
  const last = known.get(name)
  const isUnderWay = last?.since === Infinity
  const now: Known = isUnderWay ? last : { isOn: before, since: Infinity }
  const show = (isOn: boolean) => {
    now.isOn = isOn
    turn(mark, isOn)
    showKnown()
  }
  known.set(name, now)
  show(!before)
  // A tap meanwhile shows at once too, and is sent in its turn.
  if (isUnderWay) return false
  /** What the service has. Nobody knows after a lost reply: then it is asked before anything else is sent. */
  let held = last?.isUnsure ? undefined : before
  const ask = async () => {
    const found = await askUntilKnown(read)
    held = found === undefined || found === null ? undefined : Number(found) === 1
    return held !== undefined
  }
  try {
    for (let sent = 0; sent < 10; sent++) {
      if (held === undefined && !(await ask())) break
      // What one member has marked is not marked for the next.
      if (state.MemberID !== MemberID) break
      const wanted = now.isOn
      if (held === wanted) break
      try {
        if ((await send()).Status !== 'Success') break
        held = wanted
      } catch (error) {
        if (!(error instanceof TransportError) || !error.mayHaveArrived) throw error
        // The service is asked what has become of it.
        dialogs.toast = null
        held = undefined
      }
    }
  } finally {
    now.since = performance.now()
    now.isUnsure = held === undefined
    if (now.isUnsure) showToast('未连接到服务器')
    show(held ?? before)
  }
  return held !== undefined && held !== before
}
