/*
 * Checks how the task centre calls lay out their query, headers and form parts, by reading the
 * last request that a local server received. The community record supplies the /core prefix, and a
 * minimal request hook supplies the server's address. Nothing is reset between tests, so each
 * looks at the newest entry.
 */
import { expect, test } from 'vitest'
import { keepFile } from '@/platform/files'
import { storage } from '@/platform/storage'
import type { CommunityRecord } from './community'
import RequestClient from './request'
import { confirmDiscussionFile, getTask, volunteersServiceTaskcenter } from './taskcenter'
import { startServer } from './testServer'

const server = await startServer()
server.reply = () => ({ body: [] })
storage.set('shequmessage', { baseUrl: server.url, prefix: '/core' } as CommunityRecord)
// This hook adds neither a token nor the /api segment, so the expected paths start at /core.
RequestClient.interceptor.request = options => ({ ...options, url: server.url + options.apiUrl })

const paging = { Page: 1, PageSize: 10 }
const pagingSent = [['Page', '1'], ['PageSize', '10']]
/**
 * Unescaped, these characters would split the value, start an escape or cut off the query.
 */
const awkward = 'a&b=c 50%/村+#?'

// A list becomes one taskNumbers entry per element, ahead of the paging; an empty text or list
// adds none.
test.each<[string, Parameters<typeof getTask>, string[][]]>([
  ['no task numbers', [paging], pagingSent],
  ['an empty text for them', [paging, ''], pagingSent],
  ['two task numbers', [paging, [3, 5]], [['taskNumbers', '3'], ['taskNumbers', '5'], ...pagingSent]],
  ['an empty list of them', [paging, []], pagingSent],
  ['awkward values', [{ ...paging, TaskScope: awkward }, [awkward]],
    [['taskNumbers', awkward], ...pagingSent, ['TaskScope', awkward]]],
])('the task list is asked for with %s', async (_, call, query) => {
  await getTask(...call)
  expect(server.received.at(-1)).toMatchObject({ path: '/core/taskcenter/list', query })
})

test('the operation status is asked for with the ids that the caller wrote', async () => {
  // The caller passes a finished query string, question mark included.
  await volunteersServiceTaskcenter('?ids=3&ids=5')
  expect(server.received.at(-1)).toMatchObject({
    path: '/core/volunteersservicetaskcenter/operationstatus',
    query: [['ids', '3'], ['ids', '5']],
  })
})

test('a meeting is closed with its form, lists of people and pictures', async () => {
  const photos = ['1.jpg', '2.jpg'].map(name => keepFile(new File(['photo'], name)))
  // The two people fields hold JSON arrays as text, so formdata-arr must name them; the empty
  // processingResults is still sent as a part.
  const form = { results: '纪要', personnel: '["7","8"]', executive: '[]', processingResults: '' }
  await confirmDiscussionFile(9, 9, form, { pictureImagePath: photos }, 'pictureImagePath')

  expect(server.received.at(-1)).toMatchObject({
    path: '/core/taskcenter/9/discussion',
    query: [['id', '9']],
    headers: {
      'method-polyfill': 'PATCH',
      'formdata-arr': 'personnel,executive',
      'unifile-arr': 'pictureImagePath',
    },
  })
  const parts = [...server.received.at(-1)!.body.matchAll(/ name="(\w+)"/g)].map(part => part[1])
  // Two pictures under one field get the suffixes 0 and 1; a single one would keep the bare name.
  expect(parts).toEqual([...Object.keys(form), 'pictureImagePath0', 'pictureImagePath1'])
  expect(server.received.at(-1)!.body).toContain('["7","8"]')
})
