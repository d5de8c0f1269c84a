import vue from '@vitejs/plugin-vue'
import icons from 'unplugin-icons/vite'
import { VitePWA } from 'vite-plugin-pwa'
import { defineConfig } from 'vitest/config'
import { fileURLToPath } from 'node:url'
import { demoServer } from './demo/vite.ts'

export default defineConfig({
  resolve: { alias: { '@': fileURLToPath(new URL('src', import.meta.url)) } },
  define: { __VUE_OPTIONS_API__: false },
  plugins: [
    vue(),
    icons({ compiler: 'vue3', scale: 1 }),
    VitePWA({
      injectRegister: false, // main starts it, once the first screen can be used
      registerType: 'prompt', // a new build takes over at the next start
      manifest: {
        name: 'Civora',
        short_name: 'Civora',
        description: '社区工作移动端',
        lang: 'zh-CN',
        display: 'standalone',
        orientation: 'portrait',
        background_color: '#3c8eb4',
        theme_color: '#3c8eb4',
        icons: [
          { src: '/icon.svg', sizes: 'any', type: 'image/svg+xml' },
          { src: '/icon-192.png', sizes: '192x192', type: 'image/png' },
          { src: '/icon-512.png', sizes: '512x512', type: 'image/png', purpose: 'any maskable' },
        ],
      },
      workbox: {
        globPatterns: ['**/*.{js,css,html,svg,png,wasm}'],
        navigateFallbackAllowlist: [/^\/(\?|$)/], // the app has one address; all others are the server's
      },
    }),
    demoServer(),
  ],
  build: {
    rolldownOptions: {
      checks: {
        ineffectiveDynamicImport: false, // the first screen comes with the app itself, though its route looks like all others
        bundlerTimings: false, // says only that the machine is busy
      },
    },
  },
  server: { port: 5173 },
  preview: { port: 4173 },
  test: { environment: 'happy-dom', include: ['src/**/*.test.ts', 'demo/**/*.test.ts'] },
})
