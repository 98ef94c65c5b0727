import { isInstalled, loadPhone } from './phone'

const marketSchemes = ['market:', 'appmarket:', 'itms-apps:']

/** Parses an absolute address. Returns `undefined` for any other text. */
export function parseAddress(text: string): URL | undefined {
  try {
    return new URL(text)
  } catch {
    return undefined
  }
}

/** Opens a web address in a new window, or an app market. Returns false if neither opens. */
export async function openLink(address: string): Promise<boolean> {
  const scheme = parseAddress(address)?.protocol ?? ''
  if (scheme === 'http:' || scheme === 'https:') {
    // The installed app opens other sites in the phone's browser.
    const opened = !isInstalled && window.open(address)
    if (opened) opened.opener = null
    // Some web views, such as WeChat's on iPhones, open no new windows.
    else location.assign(address)
    return true
  }
  if (!marketSchemes.includes(scheme)) return false
  location.assign(address)
  // If the market opens, this page loses the focus.
  return new Promise(resolve => {
    const settle = (opened: boolean) => {
      removeEventListener('blur', left)
      resolve(opened)
    }
    const left = () => settle(true)
    addEventListener('blur', left)
    setTimeout(() => settle(document.visibilityState === 'hidden'), 1500)
  })
}

/** True for an address on the app's own origin: such a page could read the app's storage. */
export const isOwnOrigin = (address: string) => new URL(address).origin === location.origin

/** Starts a phone call. Returns false if there is no number or the user cancels. */
export async function callPhone(number: string | number): Promise<boolean> {
  const digits = String(number).replace(/[^\d+*#]/g, '')
  if (!digits) return false
  const phone = await loadPhone?.()
  if (phone?.call) return phone.call(digits)
  location.assign(`tel:${encodeURIComponent(digits)}`)
  return true
}
