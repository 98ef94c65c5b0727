import { request } from './network'
import { retrying } from './retry'
import { onNetworkReturn } from './system'

/** Pictures that could not be loaded, with their addresses. */
const lost = new Map<HTMLImageElement, string>()
/** Addresses that were loaded again while there was a network, without success: their files do not exist. */
const absent = new Set<string>()
const again = retrying(() => void askAgain(), 4000)

/** Loads a failed picture once more when the network is back. */
export function pictureFailed(picture: HTMLImageElement): void {
  const address = picture.currentSrc
  if (absent.has(address)) return
  if (!lost.size) again.later()
  lost.set(picture, address)
}

async function askAgain(): Promise<void> {
  for (const [picture, address] of lost)
    if (!picture.isConnected || picture.currentSrc !== address) lost.delete(picture)
  if (!lost.size) return
  // The installed app's own files are always there: asking for one says nothing about the network.
  if (!navigator.onLine) return again.later()
  try {
    // Finds out whether there is a network.
    await request(location.pathname, { method: 'HEAD', cache: 'no-store', timeout: 10000 })
  } catch {
    return again.later()
  }
  again.reset()
  for (const [picture, address] of lost) {
    absent.add(address)
    picture.addEventListener('load', () => absent.delete(address), { once: true })
    // Safari only loads the same address again if it has been removed before.
    picture.removeAttribute('src')
    picture.setAttribute('src', address)
  }
  lost.clear()
}

onNetworkReturn(() => {
  absent.clear()
  void askAgain()
})
