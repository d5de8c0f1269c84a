import vue from '@vitejs/plugin-vue'
import icons from 'unplugin-icons/vite'
import { VitePWA } from 'vite-plugin-pwa'
import type { Plugin } from 'vite'
import { defineConfig } from 'vitest/config'
import { fileURLToPath } from 'node:url'
import { checkCommunities } from './build/communities.ts'
import { pieces } from './build/pieces.ts'
import { demoServer } from './demo/vite.ts'

/** Vite wraps every `import()` in a helper that is told the files it needs. Ours can be tried again after a failure. */
const ownCodeLoader = (): Plugin => ({
  name: 'own-code-loader',
  apply: 'build',
  config: () => ({
    // left to itself, Vite doesn't name a file that needs no others; nor is its polyfill needed, for ours fetches each file
    build: { modulePreload: { polyfill: false, resolveDependencies: (file, needed) => [...new Set([file, ...needed])] } },
  }),
  transform: {
    filter: { id: /vite\/preload-helper/ },
    handler: () => 'export { loadCode as __vitePreload } from "@/platform/code"',
  },
  configurePreviewServer({ middlewares, config }) {
    // what was just fetched must not be asked for again; these files change their names with their content
    middlewares.use(`${config.base}assets`, (_, response, next) => {
      response.setHeader('Cache-Control', 'max-age=31536000, immutable')
      next()
    })
  },
})

export default defineConfig({
  resolve: { alias: { '@': fileURLToPath(new URL('src', import.meta.url)) } },
  define: { __VUE_OPTIONS_API__: false },
  plugins: [
    vue(),
    ownCodeLoader(),
    checkCommunities(),
    icons({ compiler: 'vue3', scale: 1 }),
    VitePWA({
      injectRegister: false, // main starts it, once the first screen can be used
      registerType: 'prompt', // a new build waits until `platform/install.ts` lets it take over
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
          { src: 'icon.svg', sizes: 'any', type: 'image/svg+xml' },
          { src: 'icon-192.png', sizes: '192x192', type: 'image/png' },
          { src: 'icon-512.png', sizes: '512x512', type: 'image/png', purpose: 'any maskable' },
        ],
      },
      workbox: {
        globPatterns: ['**/*.{js,css,html,svg,png}'],
        // the scanner's decoder weighs a megabyte and few phones need it: it comes, and stays, with its first use
        runtimeCaching: [{
          urlPattern: /\.wasm$/,
          handler: 'CacheFirst',
          options: {
            cacheName: 'decoder', expiration: { maxEntries: 1 },
            cacheableResponse: { headers: { 'content-type': 'application/wasm' } },
          },
        }],
        globIgnores: ['**/map-*'], // only collectors need the map
        // the app has one address, its folder, with whatever query; all others are the server's
        navigateFallback: null,
        ignoreURLParametersMatching: [/./],
        inlineWorkboxRuntime: true,
      },
    }),
    demoServer(),
  ],
  build: {
    target: ['chrome90', 'ios15.4'], // the oldest phones; newer syntax is rewritten, newer built-ins are refused by ESLint
    rolldownOptions: {
      output: { codeSplitting: { groups: pieces } },
      checks: {
        ineffectiveDynamicImport: false, // the first screen comes with the app itself, though its route looks like all others
        bundlerTimings: false, // says only that the machine is busy
      },
    },
  },
  server: { port: 5173 },
  preview: { port: 4173 },
  test: {
    environment: 'happy-dom',
    include: ['src/**/*.test.ts', 'demo/**/*.test.ts'],
    // long enough for a busy machine
    testTimeout: 30_000,
    hookTimeout: 30_000,
    slowTestThreshold: 10_000, // slower ones are listed
    expect: { poll: { timeout: 15_000 } },
  },
})
