// What stands on the screens of many features.
import type { Locator } from '@playwright/test'
import { App, buttonIn, expect } from '../app'

/** The page on top has this title. */
export const isShown = (app: App, title: string) => expect(app.screen.getByRole('heading', { level: 1 })).toHaveText(title)

export const tabBar = (app: App) => app.page.getByRole('navigation', { name: '主导航' })
export const badge = (app: App) => tabBar(app).getByLabel(/项待办/)
export const dialog = (app: App) => app.page.getByRole('dialog')

export const section = (app: App, name: string | RegExp) => app.screen.getByRole('region', { name })
export const cards = (app: App) => app.screen.getByRole('article')
export const cardOf = (app: App, words: string) => cards(app).filter({ hasText: words })

/** With just this name: on the page, or in a part of it. */
export const button = (place: App | Locator, name: string) => buttonIn(place instanceof App ? place.screen : place, name)

/** With these words among others, such as a form's row with its value. */
export const buttonWith = (app: App, words: string) => app.screen.getByRole('button', { name: words })
