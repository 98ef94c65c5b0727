import '../src/app.css'
import '../src/request'
import { createApp, type Component } from 'vue'
import App from '../src/App.vue'
import { onLaunch } from '../src/launch'
import { startPages, topOpenPage } from '../src/platform/pages'
import type { Route } from '../src/routes'

// Runs the app with the components of this folder as its screens: #/LongPosts?count=1000
const screens = import.meta.glob<Component>('./*.vue', { import: 'default' })
startPages({
  entry: 'LongPosts' as Route,
  atHand: () => undefined,
  settings: route => (`./${route}.vue` in screens ? {} : undefined),
  fetch: route => screens[`./${route}.vue`]!()
})
// Lets measurements call the functions that a screen exposes.
Object.assign(window, { screenOnTop: () => topOpenPage()?.exposed })
void onLaunch()
createApp(App).mount('#app')
