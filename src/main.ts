import './platform/older-browsers'
import './app.css'
import { createApp } from 'vue'
import App from './App.vue'
import { onForeground, onLaunch } from './launch'
import { beginFirstView } from './platform/first-view'
import { onLinkFollowed } from './platform/history'
import { keepScale, watchKeyboard, watchWords } from './platform/keyboard'
import { preloadPages, startPages, topOpenPage } from './platform/pages'
import { isInstalled } from './platform/phone'
import { getStorage } from './platform/storage'
import { onForegroundReturn } from './platform/system'
import { watchTaps } from './platform/taps'
import { RefusedError } from './request'
import { pageTable, routes } from './routes'
import { TransportError } from './platform/network'

// `request.ts` has already handled these errors, so screens need not catch them.
const isHandled = (error: unknown) => error instanceof RefusedError || error instanceof TransportError
addEventListener('unhandledrejection', event => {
  if (isHandled(event.reason)) event.preventDefault()
})

watchTaps()
watchWords()
watchKeyboard()
keepScale()

function start(): void {
  const endFirstView = beginFirstView()
  startPages(pageTable)
  onLaunch()
  const followLink = () => onForeground(topOpenPage()?.options)
  followLink()
  onLinkFollowed(followLink)
  onForegroundReturn(onForeground)
  const app = createApp(App)
  app.config.errorHandler = error => {
    if (isHandled(error)) return
    setTimeout(() => {
      throw error
    })
  }
  app.mount('#app')
  requestAnimationFrame(() => setTimeout(endFirstView))
  // In the background there are no animation frames.
  setTimeout(endFirstView, 300)

  // Loads frequently used code in advance, after everything that the first view needs. The dialogs come first, because they
  // must also open without a network.
  const preloadSoon = () =>
    setTimeout(async () => {
      await import('./platform/Dialogs.vue').catch(() => {})
      await preloadPages(routes.filter(route => /^(pages|page-module)\//.test(route)))
    }, 3000)
  if (document.readyState === 'complete') preloadSoon()
  else addEventListener('load', preloadSoon, { once: true })
}

// App markets refuse a phone app that collects data before the user has agreed.
if (!isInstalled || getStorage('consentGiven')) start()
else void import('./platform/installed/consent').then(({ askConsent }) => askConsent(start))
