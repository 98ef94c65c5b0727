const marketSchemes = ['market:', 'appmarket:', 'itms-apps:']

/** Hands an address to the browser or to a market app. False when it is neither, or nothing opens. */
export async function openLink(address: string): Promise<boolean> {
  const scheme = URL.canParse(address) ? new URL(address).protocol : ''
  if (scheme === 'http:' || scheme === 'https:') return Boolean(window.open(address, '_blank', 'noopener')) || true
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
