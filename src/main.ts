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

// A screen need not catch what the reply rules have told the person, nor a lost network.
const isTold = (error: unknown) => error instanceof RefusedError || error instanceof TransportError
addEventListener('unhandledrejection', event => { if (isTold(event.reason)) event.preventDefault() })

await restoreCredential()
startPages(pageTable)
onLaunch().catch(error => console.info('start', String(error)))
onForeground(topOpenPage()?.options)
onForegroundReturn(onForeground)
const app = createApp(App)
app.config.errorHandler = error => { if (!isTold(error)) reportError(error) }
app.mount('#app')

// The product pages come next, most of the time.
addEventListener('load', () => setTimeout(() => preloadPages(routes.filter(route => route.startsWith('page-module/'))), 3000), { once: true })
