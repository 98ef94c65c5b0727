import { request } from './network'

/**
 * Lets a script be imported after its preload has failed. Safari remembers the failure, and every import fails at once until
 * there has been another request for the same address, even an unsuccessful one.
 */
export function watchScripts(): void {
  const forget = ({ target }: Event) => {
    if (target instanceof HTMLLinkElement && target.as === 'script')
      request(target.href, { method: 'HEAD' }).catch(() => {})
  }
  addEventListener('error', forget, true)
}
