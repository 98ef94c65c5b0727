import '../src/app.css'
import '../src/request'
import { createApp } from 'vue'
import App from '../src/App.vue'
import { onLaunch } from '../src/launch'
import { startPages } from '../src/platform/pages'
import LongGoods from './LongGoods.vue'
import LongPosts from './LongPosts.vue'
import Photos from './Photos.vue'

// The app with its heaviest work: long lists (#/posts?count=1000 holds as many), and photos on their way.
const screens = new Map([['posts', LongPosts], ['goods', LongGoods], ['photos', Photos]])
startPages({ entry: 'posts', settings: route => (screens.has(route) ? {} : undefined), load: async route => screens.get(route)! })
void onLaunch()
createApp(App).mount('#app')
