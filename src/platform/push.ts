import { loadPhone } from './phone'

/** The data of a push message. Some push services send all values as texts. */
export interface PushPayload {
  PagePath?: string
  IsOutLogin?: number | string
  OutLoginHint?: string
}

/** Returns the id under which the push service reaches this phone. Throws if it has none, as in a browser. */
export async function getPushClientId(): Promise<string> {
  if (!loadPhone) throw new Error('no push')
  return (await loadPhone()).getPushClientId()
}

/** Calls `run` when the user taps a push message. */
export const onPushTap = async (run: (payload: PushPayload) => void) => (await loadPhone?.())?.onPushTap(run)
