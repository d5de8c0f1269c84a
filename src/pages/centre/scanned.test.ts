/*
 * Checks what a scanned text is taken for: a list of PDF reports, a request, or nothing. Both the
 * refusal of bad paths and the exact address built from a good one are pinned down here.
 */
import { expect, test } from 'vitest'
import type { CommunityRecord } from '@/api/community'
import { storage } from '@/platform/storage'
import { meaningOf } from './scanned'

// The expected addresses below are built from this server and prefix, so the record must be stored
// before any case runs.
storage.set('shequmessage', { baseUrl: 'https://server.example', imagePrefix: 'common' } as CommunityRecord)

const list = (...paths: unknown[]) => JSON.stringify(paths.map((PDFImagePath, i) => ({ Name: `报告${i + 1}`, PDFImagePath })))

// One bad entry refuses the whole list. A literal `..` is refused, but `%2e%2e` passes, because
// `encodeURI` turns its percent signs into `%25` and it stays an ordinary name. Half a surrogate
// pair makes `encodeURI` throw, which also ends in nothing.
test.each([
  ['a request', '7f1c-22', true, { request: '7f1c-22' }],
  ['a request, for someone who decides on none', '7f1c-22', false, undefined],
  ['PDF in capitals is no list', 'REPORT.PDF', true, { request: 'REPORT.PDF' }],
  ['a list', list('/files/a/b/c d.pdf', '/files/a/b/年报.pdf'), false, {
    reports: [
      { name: '报告1', url: 'https://server.example/image/common/c%20d.pdf' },
      { name: '报告2', url: 'https://server.example/image/common/%E5%B9%B4%E6%8A%A5.pdf' },
    ],
  }],
  ['an address', 'https://elsewhere.example/a.pdf', true, undefined],
  ['another form', '{"Name":"pdf"}', true, undefined],
  ['an entry without a path', '[{"Name":"pdf"}]', true, undefined],
  ['an empty entry', '["pdf",null]', true, undefined],
  ['a path that climbs', list('/a/b/c/../../../api/user.pdf'), true, undefined],
  ['a name with signs of its own', list('/a/b/c/3#楼?to=x.pdf'), true, {
    reports: [{ name: '报告1', url: 'https://server.example/image/common/3%23%E6%A5%BC%3Fto=x.pdf' }],
  }],
  ['one bad path among good ones', list('/a/b/c/d.pdf', '/a/b/c/../e.pdf'), true, undefined],
  ['a path that climbs in disguise', list('/a/b/c/%2e%2e/d.pdf'), true, {
    reports: [{ name: '报告1', url: 'https://server.example/image/common/%252e%252e/d.pdf' }],
  }],
  ['another server', list('//evil.example/b/d.pdf'), true, {
    reports: [{ name: '报告1', url: 'https://server.example/image/common/d.pdf' }],
  }],
  ['half a letter', `[{"Name":"pdf","PDFImagePath":"/a/b/c/\\ud800"}]`, true, undefined],
])('%s', (_, text, decides, meaning) => {
  expect(meaningOf(text, decides)).toEqual(meaning)
})
