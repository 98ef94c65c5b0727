import { openPath } from '../pages'
import { topPage } from '../stack'
import { getStorage, removeStorage, setStorage } from '../storage'
import { onForegroundReturn } from '../system'

// Cheap Android phones often end the app while the camera or WeChat is open. When the user returns, the app starts again and
// opens the stored screen, with the long texts that the user had typed. During a payment this is the order, which `openWallet`
// stores: the screen on top may be a checkout, which would create a second order.

const textBoxes = () => [...document.querySelectorAll<HTMLTextAreaElement>('.page.top textarea')]

/** Stores the screen on top and its long texts. Call it before another app opens. */
export function keepPlace(): void {
  setStorage('place', location.hash.slice(1))
  const texts = textBoxes().map(({ value }) => value)
  setStorage('texts', texts)
}
function forgetPlace(): void {
  removeStorage('place')
  removeStorage('texts')
}

/** Types the texts again as soon as the screen has loaded and shows its text boxes. */
async function typeAgain(texts: string[]): Promise<void> {
  const page = topPage.value
  while (textBoxes().length < texts.length) {
    await new Promise(resolve => setTimeout(resolve, 200))
    if (topPage.value !== page) return
  }
  texts.forEach((text, index) => {
    const box = textBoxes()[index]!
    box.value = text
    box.dispatchEvent(new Event('input'))
  })
}

if (openPath(getStorage<string>('place') ?? '')) void typeAgain(getStorage<string[]>('texts') ?? [])
forgetPlace()
onForegroundReturn(forgetPlace)
// The camera and the album open with a click on a file input.
addEventListener('click', ({ target }) => {
  if (target instanceof HTMLInputElement && target.type === 'file') keepPlace()
})
// The album of newer phones does not hide the page, so `onForegroundReturn` does not notice that it has closed.
addEventListener('change', forgetPlace)
addEventListener('cancel', forgetPlace)
