/*
 * Takes over the main flows' settings to run `screens.ts` alone, against only the first of their
 * servers.
 */
import { defineConfig } from '@playwright/test'
import flows from '../playwright.config'

export default defineConfig({
  ...flows,
  use: { ...flows.use, viewport: { width: 375, height: 740 }, deviceScaleFactor: 2 },
  testDir: '.',
  testMatch: 'screens.ts',
  outputDir: '../test-results/docs',
  projects: undefined,
  webServer: { ...[flows.webServer!].flat()[0]!, cwd: '..' },
})
