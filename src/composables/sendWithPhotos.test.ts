/*
 * Sends opinion forms through the installed interceptors to a server started in the test, then
 * looks at the request that arrived and at which photos are still kept. The server is shared by
 * the tests, so its log and its reply are reset before each one. `send` supplies both calls and
 * leaves the choice to `sendWithPhotos`.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { installInterceptors } from '@/api/interceptors'
import { AddMinyiFile, addMinyi, type OpinionBody } from '@/api/opinion'
import { startServer } from '@/api/testServer'
import type { CommunityRecord } from '@/api/community'
import { fileAt, keepFile } from '@/platform/files'
import { storage } from '@/platform/storage'
import { sendWithPhotos } from './sendWithPhotos'

vi.mock('@/platform/pages', () => ({ relaunch: vi.fn(), topPage: { value: undefined } }))

const server = await startServer()
installInterceptors()
beforeEach(() => {
  server.received.length = 0
  server.reply = () => ({})
  storage.set('shequmessage', { baseUrl: server.url, prefix: '/core' } as CommunityRecord)
})

const opinion = { specificContent: '路灯坏了' } as OpinionBody
const photosOf = (count: number) => Array.from({ length: count }, (_, i) => keepFile(new File(['photo'], `${i}.jpg`)))
const send = (pictureImagePath: string[]) => sendWithPhotos(
  { pictureImagePath },
  () => addMinyi(7, { ...opinion, pictureImagePath: [] }),
  (files, several) => AddMinyiFile(7, files, opinion, several),
)

// With one photo `several` is null and no header goes out; with three, the header names their
// field, and the parts are numbered from 0.
test.each([
  { count: 0, type: 'application/json', parts: [], several: undefined },
  { count: 1, type: 'multipart/form-data', parts: ['pictureImagePath'], several: undefined },
  {
    count: 3, type: 'multipart/form-data', parts: ['pictureImagePath0', 'pictureImagePath1', 'pictureImagePath2'],
    several: 'pictureImagePath',
  },
])('a form with $count photos', async ({ count, type, parts, several }) => {
  const photos = photosOf(count)
  await send(photos)
  const { headers, body } = server.received[0]!
  expect(headers['content-type']).toContain(type)
  // Only parts with a filename count, so a JSON body gives an empty list.
  expect([...body.matchAll(/ name="(\w+)"; filename/g)].map(part => part[1])).toEqual(parts)
  expect(headers['unifile-arr']).toBe(several)
  expect(photos.filter(fileAt)).toEqual([])
})

test('a refused form keeps its photos, so that it can be sent again', async () => {
  server.reply = () => ({ status: 400, body: { message: '请稍后再试' } })
  const photos = photosOf(2)
  await expect(send(photos)).rejects.toMatchObject({ statusCode: 400 })
  // The rejection leaves `sendWithPhotos` before it reaches `dropFile`, so both paths still lead
  // to their files.
  expect(photos.filter(fileAt)).toEqual(photos)
})
