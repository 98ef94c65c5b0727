import { request } from './network'
import { retrying } from './retry'
import { onNetworkReturn } from './system'

/** The pictures whose file did not come, with the address it was asked for at. */
const lost = new Map<HTMLImageElement, string>()
/** What did not come again while the line was there does not exist. */
const absent = new Set<string>()
const again = retrying(() => void askAgain(), 4000)

/** A picture whose file was lost on the line is asked for once more when the line is there. */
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
  try {
    // Any answer will do.
    await request(location.pathname, { method: 'HEAD', cache: 'no-store', timeout: 10000 })
  } catch {
    return again.later()
  }
  again.reset()
  for (const [picture, address] of lost) {
    absent.add(address)
    // The same address again has the browser ask again.
    picture.setAttribute('src', address)
  }
  lost.clear()
}

onNetworkReturn(() => {
  absent.clear()
  void askAgain()
})
