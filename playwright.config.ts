import chromium from '@sparticuz/chromium'
import { defineConfig, devices } from '@playwright/test'
import { existsSync } from 'node:fs'

const port = Number(process.env.PORT ?? 4180)
/** With `LATE=1200` each answer of the API takes about so many milliseconds, see `demo/vite.ts`. */
const late = Number(process.env.LATE ?? 0)

/** An installed browser is preferred; the package brings one for machines without. */
const installed = [process.env.CHROMIUM, '/usr/bin/chromium', '/usr/bin/google-chrome'].find(path => path && existsSync(path))

export default defineConfig({
  testDir: 'tests',
  outputDir: `test-results/${port}`, // so that two runs don't get in each other's way
  fullyParallel: true,
  workers: process.env.CI ? 6 : 4,
  retries: 0,
  reporter: [['list']],
  timeout: 60_000 + 60 * late,
  expect: { timeout: 5000 + 8 * late },
  use: {
    ...devices['Pixel 7'],
    baseURL: `http://localhost:${port}`,
    locale: 'zh-CN',
    timezoneId: 'Asia/Shanghai',
    serviceWorkers: 'block',
    launchOptions: { executablePath: installed ?? await chromium.executablePath() },
    trace: 'retain-on-failure',
  },
  webServer: {
    command: `vite build --outDir dist/tests-${port} --logLevel warn --bypass-lock && vite preview --outDir dist/tests-${port} --port ${port} --strictPort --bypass-lock`,
    url: `http://localhost:${port}`,
    timeout: 120_000,
  },
})
