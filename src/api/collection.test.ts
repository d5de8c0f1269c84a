/*
 * Asks a local test server for the buildings and looks at the path and query that arrive there, to
 * see which filters are sent along.
 */
import { expect, test } from 'vitest'
import { storage } from '@/platform/storage'
import { getBuildingTaskStatistics } from './collection'
import type { CommunityRecord } from './community'
import RequestClient from './request'
import { startServer } from './testServer'

const server = await startServer()
server.reply = () => ({ body: [] })
storage.set('shequmessage', { baseUrl: server.url, prefix: '/core' } as CommunityRecord)
// Puts the test server's address in front of the path, so that the request arrives where
// `received` records it.
RequestClient.interceptor.request = options => ({ ...options, url: server.url + options.apiUrl })

// An empty text drops its filter, but `false` is a choice and must arrive: leaving out whatever is
// falsy would lose it.
test.each([
  [{ ld_id: '', IsFinish: '' }, []],
  [{ ld_id: 'L7', IsFinish: false }, [['ld_id', 'L7'], ['IsFinish', 'false']]],
] as const)('the buildings are asked for with the filters that are set: %o', async (filters, sent) => {
  await getBuildingTaskStatistics({ page: 1, pageSize: 10, UserId: 5, ...filters })
  expect(server.received.at(-1)).toMatchObject({
    path: '/hecai/Building/summary/list',
    query: [['page', '1'], ['pageSize', '10'], ['UserId', '5'], ...sent],
  })
})
