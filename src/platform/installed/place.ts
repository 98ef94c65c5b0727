import { openPath } from '../pages'
import { getStorage, removeStorage, setStorage } from '../storage'
import { onForegroundReturn } from '../system'

// Cheap Android phones often end the app while the camera or WeChat is open. When the user returns, the app starts again and
// opens the stored screen. During a payment this is the order, which `openWallet` stores: the screen on top may be a checkout,
// which would create a second order.

/** Stores the screen on top. Call it before another app opens. */
export const keepPlace = () => setStorage('place', location.hash.slice(1))
const forgetPlace = () => removeStorage('place')

openPath(getStorage<string>('place') ?? '')
forgetPlace()
onForegroundReturn(forgetPlace)
// The camera and the album open with a click on a file input.
addEventListener('click', ({ target }) => {
  if (target instanceof HTMLInputElement && target.type === 'file') keepPlace()
})
// The album of newer phones does not hide the page, so `onForegroundReturn` does not notice that it has closed.
addEventListener('change', forgetPlace)
addEventListener('cancel', forgetPlace)
