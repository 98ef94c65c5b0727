import './platform/older-browsers'
import './app.css'
import { createApp } from 'vue'
import App from './App.vue'
import { onForeground, onLaunch } from './launch'
import { beginFirstView } from './platform/first-view'
import { onLinkFollowed } from './platform/history'
import { watchWords } from './platform/keyboard'
import { preloadPages, startPages, topOpenPage } from './platform/pages'
import { onForegroundReturn } from './platform/system'
import { watchTaps } from './platform/taps'
import { RefusedError } from './request'
import { pageTable, routes } from './routes'
import { TransportError } from './platform/network'

// A screen need not catch what the reply rules have told the person, nor a lost network.
const isTold = (error: unknown) => error instanceof RefusedError || error instanceof TransportError
addEventListener('unhandledrejection', event => {
  if (isTold(event.reason)) event.preventDefault()
})

const endFirstView = beginFirstView()
watchTaps()
watchWords()
startPages(pageTable)
onLaunch()
const followLink = () => onForeground(topOpenPage()?.options)
followLink()
onLinkFollowed(followLink)
onForegroundReturn(onForeground)
const app = createApp(App)
app.config.errorHandler = error => {
  if (isTold(error)) return
  setTimeout(() => {
    throw error
  })
}
app.mount('#app')
requestAnimationFrame(() => setTimeout(endFirstView))
// An app that starts in the background draws nothing.
setTimeout(endFirstView, 300)

// The other tabs come next, then the product pages. What the first view needs goes first; it may all be there by now.
// A dialog is wanted at once, and most when the line is gone.
const preloadSoon = () =>
  setTimeout(async () => {
    await import('./platform/Dialogs.vue').catch(() => {})
    await preloadPages(routes.filter(route => /^(pages|page-module)\//.test(route)))
  }, 3000)
if (document.readyState === 'complete') preloadSoon()
else addEventListener('load', preloadSoon, { once: true })
