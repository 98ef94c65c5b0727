import { showModal } from './dialogs'
import { request } from './network'
import { stack } from './stack'
import { restartApp } from './system'

// The app is a page. When its operator has put a newer one in its place, the files of this one are gone.

/** The script with which a page of the app begins: each version has another name for it. */
const beginningOf = (page: Document) => page.querySelector('script[type=module][src]')?.getAttribute('src')

/** The beginning of the page that the server has now, if that is newer than this one. Nothing on a lost line. */
async function newerPage(): Promise<string | undefined> {
  try {
    const { text } = await request(location.pathname, { timeout: 10000, cache: 'no-store' })
    const beginning = beginningOf(new DOMParser().parseFromString(text, 'text/html'))
    return beginning && beginning !== beginningOf(document) ? beginning : undefined
  } catch {
    return undefined
  }
}

export const hasNewerPage = async () => Boolean(await newerPage())

/**
 * For a screen that cannot be had: starts the app anew at its address when it belongs to an earlier version. False when
 * that is not the reason, or a new start has brought the same page again. Without the dialogs nobody
 * can be asked, and the app starts at once.
 */
export async function startAnew(canBeAsked = true): Promise<boolean> {
  const newer = await newerPage()
  if (!newer) return false
  // What is written on the screens below would be lost, so the person says when.
  let isAsked = canBeAsked && isWriting()
  try {
    if (sessionStorage.getItem('startedFor') === newer) return false
    if (!isAsked) sessionStorage.setItem('startedFor', newer)
  } catch {
    // Without a memory it might go on for ever.
    isAsked = true
  }
  if (isAsked && !(await offerVersion())) return false
  restartApp()
  return true
}

const isWriting = () => stack.some(page => page.holds?.())

/** Completes with whether the person wants the new version now. */
export function offerVersion(isForced = false): Promise<boolean> {
  const offered = isForced ? '检测到有新版本，请立即更新' : '检测到有新版本，是否更新？'
  return showModal({
    title: '版本更新',
    content: isWriting() ? `${offered}没有保存的内容需要重新填写。` : offered,
    showCancel: !isForced,
    stays: isForced,
    confirmText: '立即更新',
    cancelText: '稍后进行'
  })
}

let offer: Promise<boolean> | undefined
/**
 * For a piece of a screen that cannot be had. The screen stands, and what the person has typed there would be lost: he
 * says when the app starts anew. False when the piece does not belong to an earlier version.
 */
export function offerNewPage(): Promise<boolean> {
  // Several pieces may be missing at once.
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
