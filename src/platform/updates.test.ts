// @vitest-environment node
import { generateKeyPairSync, sign } from 'node:crypto'
import { afterEach, expect, test, vi } from 'vitest'
import { installBuild } from './updates'

const { publicKey, privateKey } = generateKeyPairSync('ec', { namedCurve: 'P-256' })
/**
 * The mock factory below is moved above the imports, so the object it returns must be hoisted too.
 * Each row then writes its key into this one object, and `installBuild` reads the current value
 * when it is called.
 */
const settings = vi.hoisted(() => ({ updateKey: '' }))
vi.mock('@/settings', () => settings)

const build = Buffer.from('a newer build')
/**
 * Web Crypto verifies ECDSA over the raw r and s put one after the other, while Node signs in DER
 * by default. Without this encoding even the genuine build would be refused.
 */
const signature = sign('sha256', build, { key: privateKey, dsaEncoding: 'ieee-p1363' }).toString('base64')
const ourKey = publicKey.export({ type: 'spki', format: 'der' }).toString('base64')
const otherKey = generateKeyPairSync('ec', { namedCurve: 'P-256' }).publicKey.export({ type: 'spki', format: 'der' }).toString('base64')

const runtime = { install: vi.fn(async () => {}), restart: vi.fn(), quit: vi.fn() }
vi.stubGlobal('nativeShell', { platform: 'android', plugins: { runtime } })
// Clears the recorded calls but keeps the stubs, so the counts expected below belong to a single
// row.
afterEach(() => vi.clearAllMocks())

test.each([
  ['signed by us', { key: ourKey, signature, body: build, status: 200 }, true],
  ['changed on its way', { key: ourKey, signature, body: Buffer.from('a bad build'), status: 200 }, false],
  ['signed by somebody else', { key: otherKey, signature, body: build, status: 200 }, false],
  ['without a signature', { key: ourKey, signature: '', body: build, status: 200 }, false],
  ['while the app has no key', { key: '', signature, body: build, status: 200 }, false],
  ['from a server that has none', { key: ourKey, signature, body: build, status: 404 }, false],
])('a build %s', async (_, { key, signature, body, status }, isInstalled) => {
  settings.updateKey = key
  vi.stubGlobal('fetch', async () => new Response(body, { status }))
  const progress = vi.fn()

  const outcome = await installBuild('https://files/build', signature, progress).then(() => true, () => false)

  expect(outcome).toBe(isInstalled)
  expect(runtime.install).toHaveBeenCalledTimes(isInstalled ? 1 : 0)
  expect(runtime.restart).toHaveBeenCalledTimes(isInstalled ? 1 : 0)
  // The text of `build` is 13 ASCII bytes, so the last report must be (13, 0).
  if (isInstalled) expect(progress).toHaveBeenLastCalledWith(build.length, 0)
})
