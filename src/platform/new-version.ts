import { showModal } from './dialogs'
import { request } from './network'
import { stack } from './stack'
import { restartApp } from './system'

// After an update, the server no longer has the files of the version that is still open in the browser.

/** The address of the page's main script. It differs for each version. */
const beginningOf = (page: Document) => page.querySelector('script[type=module][src]')?.getAttribute('src')

/**
 * Returns the main script of the version on the server if that differs from this one. Returns nothing without a
 * network.
 */
async function newerPage(): Promise<string | undefined> {
  try {
    // "reload" also renews the cached page, which the restart may use. Each query has its own entry in the cache.
    const { text } = await request(location.href, { timeout: 10000, cache: 'reload' })
    const beginning = beginningOf(new DOMParser().parseFromString(text, 'text/html'))
    return beginning && beginning !== beginningOf(document) ? beginning : undefined
  } catch {
    return undefined
  }
}

export const hasNewerPage = async () => Boolean(await newerPage())

/**
 * Restarts the app at the same address if a screen cannot be loaded because the server has a newer version. Asks first
 * if there is unsaved input. Returns false if there is no newer version, if a restart has not helped before, or if the
 * user declines. Pass false for `canBeAsked` if the dialogs cannot be loaded.
 */
export async function startAnew(canBeAsked = true): Promise<boolean> {
  const newer = await newerPage()
  if (!newer) return false
  let isAsked = canBeAsked && isWriting()
  try {
    if (sessionStorage.getItem('startedFor') === newer) return false
    if (!isAsked) sessionStorage.setItem('startedFor', newer)
  } catch {
    // Without session storage the app might restart endlessly: let the user decide.
    isAsked = true
  }
  if (isAsked && !(await offerVersion())) return false
  restartApp()
  return true
}

const isWriting = () => stack.some(page => page.holds?.())

/** Asks whether to restart with the new version now. */
export function offerVersion(isForced = false): Promise<boolean> {
  const offered = isForced ? '检测到有新版本，请立即更新' : '检测到有新版本，是否更新？'
  return showModal({
    title: '版本更新',
    content: isWriting() ? `${offered}（没有保存的内容需要重新填写）` : offered,
    showCancel: !isForced,
    stays: isForced,
    confirmText: '立即更新',
    cancelText: '稍后进行'
  })
}

let offer: Promise<boolean> | undefined
/**
 * Offers a restart if a component of the open screen cannot be loaded because the server has a newer version. Returns false
 * if that is not the reason.
 */
export function offerNewPage(): Promise<boolean> {
  // Several components may fail at once: ask once for all.
  offer ??= offerIfNewer().finally(() => {
    offer = undefined
  })
  return offer
}

async function offerIfNewer(): Promise<boolean> {
  if (!(await hasNewerPage())) return false
  if (await offerVersion()) restartApp()
  return true
}
