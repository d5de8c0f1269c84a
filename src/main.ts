import { createApp } from 'vue'
import App from './App.vue'
import { launch } from './launch'
import './styles/base.css'
import './pages/login/EntryPage.vue' // the first screen: with the app itself, not in a piece of its own

createApp(App).mount('#app')
void launch()
