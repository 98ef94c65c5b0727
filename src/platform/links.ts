import { simulatedPhone } from './system'

const marketSchemes = ['market:', 'appmarket:', 'itms-apps:']

/** The parts of a whole address; nothing for any other text. */
export function parseAddress(text: string): URL | undefined {
  try {
    return new URL(text)
  } catch {
    return undefined
  }
}

/** Hands an address to the browser or to a market app. False when it is neither, or nothing opens. */
export async function openLink(address: string): Promise<boolean> {
  const scheme = parseAddress(address)?.protocol ?? ''
  if (scheme === 'http:' || scheme === 'https:') {
    const opened = window.open(address)
    if (opened) opened.opener = null
    return Boolean(opened)
  }
  if (!marketSchemes.includes(scheme)) return false
  location.assign(address)
  // A market that opens takes the screen from the app.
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

/** Whether a page comes from the same place as the app, whose storage it could then read. */
export const isOwnOrigin = (address: string) => new URL(address).origin === location.origin

/** False when the call does not come about. */
export async function callPhone(number: string | number): Promise<boolean> {
  const digits = String(number).replace(/[^\d+*#]/g, '')
  if (!digits) return false
  const phone = await simulatedPhone?.()
  if (phone) return phone.call(digits)
  location.assign(`tel:${encodeURIComponent(digits)}`)
  return true
}
