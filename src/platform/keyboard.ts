import { ref } from 'vue'

const isIPhone = /iPhone|iPad/.test(navigator.userAgent)

/** Height of the keyboard in px; 0 without one, and on phones that make the page smaller for it. */
export const keyboardHeight = ref(0)

/**
 * Keeps the whole app in the part of the page that the keyboard leaves visible. Most phones make the page smaller when the
 * keyboard opens, but an iPhone's keyboard covers the page and moves it up.
 */
export function watchKeyboard(): void {
  const view = visualViewport!
  const { style } = document.getElementById('app')!
  const fit = () => {
    // Not `innerHeight`: in iOS 26 it becomes smaller with the keyboard, although the page does not.
    const covered = view.scale < 1.05 ? document.documentElement.clientHeight - view.height : 0
    const wasOpen = keyboardHeight.value > 0
    // Smaller differences come from the browser's own bars.
    keyboardHeight.value = covered > 60 ? Math.round(covered) : 0
    // Some web views leave the page moved up when the keyboard closes.
    if (wasOpen && !keyboardHeight.value) scrollTo(0, 0)
    // The keyboard also covers the strip that the app's bars leave free at the bottom of the screen.
    style.cssText = keyboardHeight.value
      ? `--app-height: calc(${view.height}px + env(safe-area-inset-bottom)); top: ${view.pageTop}px`
      : ''
  }
  view.addEventListener('scroll', fit)
  // `view` reports no "scroll" if it moves together with the page.
  addEventListener('scroll', fit)
  view.addEventListener('resize', () => {
    fit()
    if (keyboardHeight.value) document.activeElement?.scrollIntoView({ block: 'nearest' })
  })
}

export const hideKeyboard = () => {
  if (document.activeElement instanceof HTMLElement) document.activeElement.blur()
}

/**
 * Focuses a text box whose text has been replaced. An iPhone's Chinese keyboard remembers the word that it was composing, and
 * would insert it again. Losing the focus for a moment makes it forget. On other phones that would close the keyboard.
 */
export function focusAgain(box: HTMLElement): void {
  if (isIPhone) box.blur()
  box.focus()
}

/**
 * Ends the composition of a word. Chinese keyboards underline a word until it is confirmed, and `v-model` waits for that. A
 * tap elsewhere or the return key must include the word, too.
 */
const endComposition = () => document.activeElement?.dispatchEvent(new Event('compositionend'))

export function watchWords(): void {
  addEventListener('click', endComposition, true)
  addEventListener(
    'keydown',
    event => {
      if (event.key !== 'Enter') return
      // 229 means that the keyboard has used the return key to confirm a word. Safari has no other sign for this.
      if (event.keyCode === 229) event.stopPropagation()
      else endComposition()
    },
    true
  )
}

/**
 * Prevents iPhones from enlarging the page when an input with small text is focused: they leave it enlarged. In Safari, two
 * fingers can still enlarge the page. On other phones this limit would forbid that.
 */
export function keepScale(): void {
  if (!isIPhone) return
  document.querySelector<HTMLMetaElement>('meta[name=viewport]')!.content += ', maximum-scale=1'
}
