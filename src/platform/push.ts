import { getSystemInfo, simulatedPhone } from './system'

/** What a push message brings along. A browser gets none. */
interface PushPayload {
  PagePath?: string
  IsOutLogin?: number
  OutLoginHint?: string
}

export async function getPushClientId(): Promise<string> {
  if (!simulatedPhone) throw new Error('no push')
  return `push-${getSystemInfo().deviceId}`
}

/**
 * Runs when the person taps a push message. On the simulated phone that is a line in the browser's console:
 * dispatchEvent(new CustomEvent('push', { detail: { PagePath: '/pages/my/my' } }))
 */
export function onPushTap(run: (payload: PushPayload) => void): void {
  if (simulatedPhone) addEventListener('push', event => run((event as CustomEvent<PushPayload>).detail))
}
