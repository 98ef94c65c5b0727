import './app.css'
import { createApp } from 'vue'
import App from './App.vue'
import { onForeground, onLaunch } from './launch'
import { startPages, topOpenPage, preloadPages } from './platform/pages'
import { onForegroundReturn } from './platform/system'
import { RefusedError } from './request'
import { pageTable, routes } from './routes'
import { restoreCredential } from './store'
import { TransportError } from './platform/network'

// A screen need not catch what the reply rules have already told the person.
addEventListener('unhandledrejection', event => {
  if (event.reason instanceof RefusedError || event.reason instanceof TransportError) event.preventDefault()
})

await restoreCredential()
startPages(pageTable)
onLaunch().catch(error => console.info('start', String(error)))
onForeground(topOpenPage()?.options)
onForegroundReturn(onForeground)
createApp(App).mount('#app')

// The product pages come next, most of the time.
addEventListener('load', () => setTimeout(() => preloadPages(routes.filter(route => route.startsWith('page-module/'))), 3000), { once: true })
