/*
 * Checks that `emit` goes on past a listener that throws, and logs the fault. Both listeners have
 * stopped before the second `emit`, so each count must stay at one.
 */
import { expect, test, vi } from 'vitest'
import { emit, listen } from './events'

test('a listener that fails stops neither the next one nor whoever has told', () => {
  const fault = new Error('a list has stumbled')
  const logged = vi.spyOn(console, 'error').mockReturnValue()
  const heard = vi.fn()
  const stops = [listen('refreshCheck', () => { throw fault }), listen('refreshCheck', heard)]

  emit('refreshCheck', { isSaved: true })
  for (const stop of stops) stop()
  emit('refreshCheck')
  expect(heard).toHaveBeenCalledExactlyOnceWith({ isSaved: true })
  expect(logged).toHaveBeenCalledExactlyOnceWith(fault)
})
