/*
 * Sends steps through the interceptors to a test server and compares what arrived there: path,
 * headers and body. A row gives the step, its reason, the number of photos and what the body must
 * hold beside the texts. Photos go through `keepFile` first, as the step carries only their paths.
 */
import { expect, test, vi } from 'vitest'
import { installInterceptors } from '@/api/interceptors'
import type { CommunityRecord } from '@/api/community'
import type { ProcessingType } from '@/api/taskcenter'
import { startServer } from '@/api/testServer'
import { keepFile } from '@/platform/files'
import { storage } from '@/platform/storage'
import { sendStep } from './processing'

vi.mock('@/platform/pages', () => ({ relaunch: vi.fn(), topPage: { value: undefined } }))

const server = await startServer()
installInterceptors()
storage.set('shequmessage', { baseUrl: server.url, prefix: '/core' } as CommunityRecord)

const PHOTOS = 'voucherPicturesImagePath'
/**
 * Turns a form's body into names and values: a part `processingType` with the text 3 becomes `{
 * processingType: '3' }`, a file just 'file'. A value ends at its first line break.
 */
const partsOf = (body: string) => Object.fromEntries(
  [...body.matchAll(/; name="(\w+)"(; filename)?.*?\r\n\r\n(.*?)\r\n/gs)].map(([, name, isFile, value]) => [name, isFile ? 'file' : value]))

// The step stays a number in JSON but is text in a form. One photo keeps the plain field name; two
// get 0 and 1 appended, and a header names the field.
test.each<[ProcessingType, reason: string, photos: number, sent: object, several?: string]>([
  [3, '', 0, { processingType: 3, [PHOTOS]: [] }],
  [1, '非本网格', 0, { processingType: 1, [PHOTOS]: [] }],
  [3, '', 1, { processingType: '3', [PHOTOS]: 'file' }],
  [2, '需街道', 2, { processingType: '2', [`${PHOTOS}0`]: 'file', [`${PHOTOS}1`]: 'file' }, PHOTOS],
])('step %d for "%s" with %d photos', async (processingType, reason, count, sent, several?) => {
  const texts = { processingResults: '已修好', comment: '上门', reason }
  const photos = Array.from({ length: count }, () => keepFile(new File(['photo'], 'photo.jpg')))
  await sendStep(7, { ...texts, processingType, [PHOTOS]: photos })

  const { path, headers, body } = server.received.at(-1)!
  expect([path, headers['method-polyfill'], headers['unifile-arr']]).toEqual(['/api/core/taskcenter/7/gridmember', 'PATCH', several])
  expect(count ? partsOf(body) : JSON.parse(body)).toEqual({ ...texts, ...sent })
})
