import { getSystemInfo, simulatedPhone } from './system'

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
 * Calls `run` when the user taps a push message. To simulate that, enter this in the browser's console:
 * dispatchEvent(new CustomEvent('push', { detail: { PagePath: '/pages/my/my' } }))
 */
export function onPushTap(run: (payload: PushPayload) => void): void {
  if (simulatedPhone) addEventListener('push', event => run((event as CustomEvent<PushPayload>).detail))
}
