/** Push messages. A browser has none. */
export interface PushPayload { PagePath?: string; IsOutLogin?: number; OutLoginHint?: string }

export function getPushClientId(): Promise<string> {
  return Promise.reject(new Error('no push'))
}

export function onPushTap(_run: (payload: PushPayload) => void): void {}
