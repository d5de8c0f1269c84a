import { createApp } from 'vue'
import App from './App.vue'
import { launch } from './launch'
import { tookOver } from './platform/install'
import './styles/base.css'
import './pages/login/EntryPage.vue' // the first screen: with the app itself, not in a piece of its own

// Whoever frames the app could lay it, unseen, over buttons of their own, and have a user tap there.
if (top === self) void start()
else document.querySelector('#app')!.replaceChildren(document.querySelector<HTMLTemplateElement>('#framed')!.content)

async function start() {
  if (await tookOver()) return location.reload() // under the launch screen, before anything can be typed
  createApp(App).mount('#app')
  return launch()
}
