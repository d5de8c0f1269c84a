import chromium from '@sparticuz/chromium'
import { defineConfig, devices } from '@playwright/test'
import { existsSync, readFileSync } from 'node:fs'
import { fileURLToPath } from 'node:url'
import civora from './package.json' with { type: 'json' }

const port = Number(process.env.PORT ?? 4180)
/** With `LATE=1200` each answer of the API takes about so many milliseconds, see `demo/vite.ts`. */
const late = Number(process.env.LATE ?? 0)

// One "today" for the phone, the specs and the demo server, wherever the machine stands.
process.env.TZ = 'Asia/Shanghai'

/** An installed browser is preferred; the package brings one for machines without. */
const installed = [process.env.CHROMIUM, '/usr/bin/chromium', '/usr/bin/google-chrome'].find(path => path && existsSync(path))

/** The package looks in the temporary folder first, where anybody can put a `chromium`. It gets its own folder for one. */
async function unpacked() {
  const { TMPDIR } = process.env
  process.env.TMPDIR = fileURLToPath(new URL('node_modules/@sparticuz/chromium/bin', import.meta.url))
  try {
    return await chromium.executablePath()
  } finally {
    if (TMPDIR === undefined) delete process.env.TMPDIR
    else process.env.TMPDIR = TMPDIR
  }
}

/** Tests with this tag get a build with the features under test; all others get the build that people get. */
const TEST_BUILD = '@testBuild'
const named = process.argv.filter(word => word.endsWith('.spec.ts') && existsSync(word))
const needsTestBuild = !named.length || named.some(file => readFileSync(file, 'utf8').includes(TEST_BUILD))

const served = (port: number, env?: Record<string, string>) => ({
  command: `vite build --mode demo --outDir dist/tests-${port} --logLevel warn --bypass-lock`
    + ` && vite preview --mode demo --outDir dist/tests-${port} --port ${port} --strictPort --bypass-lock`,
  env,
  url: `http://localhost:${port}`,
  timeout: 120_000,
})

export default defineConfig({
  testDir: 'tests',
  outputDir: `test-results/${port}`, // so that two runs don't get in each other's way
  fullyParallel: true,
  workers: process.env.CI ? 6 : 4,
  retries: 0,
  reporter: [['list']],
  timeout: 90_000 + 60 * late,
  expect: { timeout: 15_000 + 8 * late },
  use: {
    ...devices['Pixel 7'],
    baseURL: `http://localhost:${port}`,
    locale: 'zh-CN',
    timezoneId: process.env.TZ,
    serviceWorkers: 'block',
    launchOptions: {
      executablePath: installed ?? await unpacked(),
      // a camera that costs little, and leave to use it
      args: ['--use-fake-device-for-media-stream=fps=5', '--use-fake-ui-for-media-stream'],
    },
    permissions: ['camera'],
    screenshot: 'only-on-failure', // a trace doubles a test's time: ask for one with `--trace on`
  },
  projects: [
    { name: 'release', grepInvert: new RegExp(TEST_BUILD) },
    { name: 'test build', grep: new RegExp(TEST_BUILD), use: { baseURL: `http://localhost:${port + 1}` } },
  ],
  webServer: [
    served(port),
    ...needsTestBuild ? [served(port + 1, { VITE_VERSION: `v${civora.version}-test`, VITE_PERFORMANCE: 'true' })] : [],
  ],
})
