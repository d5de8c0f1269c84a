/*
 * Asks a local server for its list and compares that with the stored address.
 */
import { expect, test, vi } from 'vitest'
import type { CommunityRecord } from '@/api/community'
import { startServer } from '@/api/testServer'
import { storage } from '@/platform/storage'
import { checkIfContainsPrefix } from './minyi'

// A getter, because `vi.mock` is hoisted above `here`, which has its value only once the server
// has started.
vi.mock('@/settings', () => ({ isTestBuild: false, get filesServer() { return here.url } }))
vi.spyOn(console, 'error').mockImplementation(() => {})

const here = await startServer()
storage.set('shequmessage', { baseUrl: here.url } as CommunityRecord)

test('the newer opinion form is used where the list names the server, by whatever scheme', async () => {
  const named = async (...minyi: string[]) => {
    here.reply = () => ({ body: { minyi } })
    return checkIfContainsPrefix()
  }
  expect(await named('https://other.example', here.url.replace('http:', 'https:'))).toBe(true)
  // Whole addresses must match: one more slash or digit makes another server.
  expect(await named(`${here.url}/`, `${here.url}0`)).toBe(false)
  here.reply = () => ({ status: 500 })
  await expect(checkIfContainsPrefix()).rejects.toThrow('missing data')
})
