/*
 * Plays the app's leaving and coming back by faking `document.hidden`, and reads from the storage
 * which tabs are to refresh.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { followForeground } from './foreground'
import { storage } from './storage'

const isHidden = vi.spyOn(document, 'hidden', 'get')
const listen = vi.spyOn(document, 'addEventListener')

function leave(hidden: boolean) {
  isHidden.mockReturnValue(hidden)
  document.dispatchEvent(new Event('visibilitychange'))
}

afterEach(() => {
  // `followForeground` gives no way to stop it, so its listeners are taken from the spy's record;
  // one left over would set flags in the next test.
  for (const [name, listener] of listen.mock.calls.splice(0)) document.removeEventListener(name, listener)
  storage.remove('appHide')
  vi.useRealTimers()
})

test('the tabs learn of every absence but a short first one', () => {
  followForeground()
  leave(true)
  leave(false)
  expect(storage.get('appHide')).toBeUndefined()
  leave(true)
  expect(storage.get('appHide')).toEqual([true, true, true])
  storage.set('appHide', [false, true, true]) // the home tab has refreshed itself
  leave(false)
  leave(true)
  expect(storage.get('appHide')).toEqual([true, true, true])
})

test('after a night, the first absence counts too', () => {
  vi.useFakeTimers()
  followForeground()
  leave(true)
  // Eight hours exceed the ten minutes that a first absence may last, so the return itself sets
  // the flags.
  vi.advanceTimersByTime(8 * 60 * 60_000)
  leave(false)
  expect(storage.get('appHide')).toEqual([true, true, true])
})
