// The least that the framework can show: what the home tab's start is measured against.
import { createApp, h } from 'vue'

createApp({ render: () => h('main', '首页') }).mount('#app')
