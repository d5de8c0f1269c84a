/*
 * Runs `figures.ts` alone, one test at a time, without traces, projects or web server.
 */
import flows from '../playwright.config'
import { defineConfig } from '@playwright/test'

export default defineConfig({
  ...flows,
  use: { ...flows.use, trace: 'off' },
  testDir: '.',
  testMatch: 'figures.ts',
  projects: undefined,
  webServer: undefined,
  workers: 1,
  timeout: 300_000,
})
