import '../src/app.css'
import '../src/request'
import { createApp } from 'vue'
import App from '../src/App.vue'
import { onLaunch } from '../src/launch'
import { startPages } from '../src/platform/pages'
import LongGoods from './LongGoods.vue'
import LongPosts from './LongPosts.vue'

// The app with two screens: its longest lists. #/posts?count=1000 holds as many.
const lists = new Map([['posts', LongPosts], ['goods', LongGoods]])
startPages({ entry: 'posts', settings: route => (lists.has(route) ? {} : undefined), load: async route => lists.get(route)! })
void onLaunch()
createApp(App).mount('#app')
