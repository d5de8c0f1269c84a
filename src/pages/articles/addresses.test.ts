/*
 * Checks how the addresses in an article are moved into the folder of its CMS: pictures keep up to
 * two path parts, films just their name, and what can't be moved stays untouched.
 */
import { expect, test } from 'vitest'
import type { CommunityRecord } from '@/api/community'
import { storage } from '@/platform/storage'
import { addressIn, filmsIn, folderOf } from './addresses'

const folder = 'https://server/image/cms/'

// In the last row the URL parser reads `%2e%2e` as a step up: /a/b/c/../x.png becomes /a/b/x.png,
// and without the first folder b/x.png remains.
test.each([
  ['http://editor/upload/x.png', 'x.png'],
  ['https://editor/upload/2021/x.png', '2021/x.png'],
  ['HTTP://editor:8080/a/b/2021/x.png', '2021/x.png'],
  ['http://editor/upload/x.png?from=a/b', 'x.png?from=a/b'],
  ['http://editor/a/b/c/%2e%2e/x.png', 'b/x.png'],
])('%s lies in the folder as %s', (address, kept) => {
  expect(addressIn(folder, address)).toBe(folder + kept)
})

// In the first row x.png is itself the first path part, so nothing is left to keep.
test.each([
  'http://editor/x.png', '/upload/2021/x.png', '//editor/upload/x.png', 'data:image/png;base64,a/b/c', 'http://[/a/b.png', '',
])('"%s" stays as it is', address => {
  expect(addressIn(folder, address)).toBe(address)
})

test('of a film only the name counts, and an empty entry is none', () => {
  expect(filmsIn(folder, ['', '/upload/v/m.mp4', null])).toEqual([`${folder}m.mp4`])
  expect(filmsIn(folder, null)).toEqual([])
})

test('each system has its own folder, also without a prefix', () => {
  storage.set('shequmessage', { baseUrl: 'https://community', jdbcmsUrl: 'https://street' } as CommunityRecord)
  expect([folderOf(), folderOf(true)]).toEqual(['https://community/image//', 'https://street/image//'])
})
