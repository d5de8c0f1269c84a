import { expect, test, vi } from 'vitest'
import { followForeground } from './foreground'
import { storage } from './storage'

test('the tabs learn of every absence but the first', () => {
  const isHidden = vi.spyOn(document, 'hidden', 'get')
  const leave = (hidden: boolean) => {
    isHidden.mockReturnValue(hidden)
    document.dispatchEvent(new Event('visibilitychange'))
  }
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
