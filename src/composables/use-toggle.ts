import { onScopeDispose, watch } from 'vue'
import type { Reply } from '../api/action'
import { dialogs, showToast } from '../platform/dialogs'
import { TransportError } from '../platform/network'
import { state } from '../store'
import { askUntilKnown } from '../utils/ask-until-known'
import { toLoginFun } from '../utils/member/session'

/**
 * Something that a member turns on and off with one action: a like, a follow, a pinned group. `toggle` changes the entry at
 * once, and changes it back if the service refuses or cannot be reached.
 *
 * If several screens show the same mark, load their entries through `marked` and pass them to `showMarks`. Then a change
 * appears on all of them.
 */
export interface Mark {
  /** identifies the mark; the same on all screens */
  name: string
  isOn: () => unknown
  flip: () => void
  /** asks the service to turn it on or off */
  send: () => Promise<Reply>
  /** loads the service's value: 0 or 1 */
  read: () => Promise<unknown>
}

/** The last known value of a mark. */
interface Known {
  isOn: boolean
  /** replies to earlier requests may contain an older value; `Infinity` while a change is being sent */
  since: number
  /** a reply was lost, and the service's value could not be loaded */
  isUnsure?: boolean
}
const lastKnown = new Map<string, Known>()
watch(
  () => state.MemberID,
  () => lastKnown.clear(),
  { flush: 'sync' }
)

const setMark = (mark: Mark, isOn: boolean) => {
  if (Boolean(mark.isOn()) !== isOn) mark.flip()
}

/** The marks on all open screens. */
const shownMarks = new Set<() => Mark[]>()
function updateShown(): void {
  for (const mark of [...shownMarks].flatMap(marks => marks())) {
    const last = lastKnown.get(mark.name)
    if (last) setMark(mark, last.isOn)
  }
}

/** Updates these marks when they are changed on any screen. */
export function showMarks(marks: () => Mark[]): void {
  shownMarks.add(marks)
  onScopeDispose(() => shownMarks.delete(marks))
}

/** Returns the loaded entries. Marks that the member has changed since the request keep their new value. */
export async function marked<Result>(
  asked: Promise<Result>,
  marksOf: (result: Result) => Mark[] | undefined
): Promise<Result> {
  const since = performance.now()
  const result = await asked
  for (const mark of marksOf(result) ?? []) {
    const last = lastKnown.get(mark.name)
    if (last && last.since > since) setMark(mark, last.isOn)
    else lastKnown.set(mark.name, { isOn: Boolean(mark.isOn()), since })
  }
  updateShown()
  return result
}

/** Turns a mark on or off. Returns true if the service has accepted the change. A guest is sent to sign-in. */
export async function toggle(mark: Mark): Promise<boolean> {
  if (!state.MemberID) {
    toLoginFun()
    return false
  }
  const { MemberID } = state
  const { name, send, read } = mark
  const before = Boolean(mark.isOn())
  const last = lastKnown.get(name)
  const isSending = last?.since === Infinity
  const latest: Known = isSending ? last : { isOn: before, since: Infinity }
  const show = (isOn: boolean) => {
    latest.isOn = isOn
    setMark(mark, isOn)
    updateShown()
  }
  lastKnown.set(name, latest)
  show(!before)
  // The running call below sends this change as well.
  if (isSending) return false
  /** The service's value. Undefined after a lost reply: then it is loaded before anything else is sent. */
  let stored = last?.isUnsure ? undefined : before
  const loadStored = async () => {
    const found = await askUntilKnown(read)
    stored = found === undefined || found === null ? undefined : Number(found) === 1
    return stored !== undefined
  }
  try {
    for (let sent = 0; sent < 10; sent++) {
      if (stored === undefined && !(await loadStored())) break
      // Do not send this in the name of another member.
      if (state.MemberID !== MemberID) break
      const wanted = latest.isOn
      if (stored === wanted) break
      try {
        if ((await send()).Status !== 'Success') break
        stored = wanted
      } catch (error) {
        if (!(error instanceof TransportError) || !error.mayHaveArrived) throw error
        // Hide the toast about the network: the next round asks the service for its value.
        dialogs.toast = null
        stored = undefined
      }
    }
  } finally {
    latest.since = performance.now()
    latest.isUnsure = stored === undefined
    if (latest.isUnsure) showToast('未连接到服务器')
    show(stored ?? before)
  }
  return stored !== undefined && stored !== before
}
