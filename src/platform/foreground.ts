import { topPage } from './pages'
import { storage } from './storage'

/** A first absence up to this long leaves the tabs fresh, in ms. */
const FRESH = 10 * 60_000

/** The app comes and goes with its window; the page on top is shown and hidden with it. */
export function followForeground() {
  let wasAway = false
  let leftAt = Date.now()
  document.addEventListener('visibilitychange', () => {
    if (document.hidden) {
      // after a short first absence the tabs are still fresh
      if (wasAway) storage.set('appHide', [true, true, true])
      wasAway = true
      leftAt = Date.now()
    } else if (Date.now() - leftAt > FRESH) {
      storage.set('appHide', [true, true, true])
    }
    topPage.value?.hooks.fire(document.hidden ? 'hide' : 'show')
  })
}

export const isInForeground = () => !document.hidden

/**
 * True once for each of the first two tabs after the app was away: time to refresh what it shows. The third needs no flag:
 * it refreshes whenever it is shown.
 */
export function isBack(tab: 0 | 1) {
  const flags = storage.get('appHide')
  if (!flags?.[tab]) return false
  flags[tab] = false
  storage.set('appHide', flags)
  return true
}
