import { createApp } from 'vue'
import App from './App.vue'
import { launch } from './launch'
import { tookOver } from './platform/install'
import './styles/base.css'
import './pages/login/EntryPage.vue' // the first screen: with the app itself, not in a piece of its own

void tookOver().then(isReplaced => {
  if (isReplaced) return location.reload() // under the launch screen, before anything can be typed
  createApp(App).mount('#app')
  return launch()
})
