import { beforeEach, expect, test, vi } from 'vitest'
import { bodyOf, getChannel, getContent, getContentList } from '@/ceshi/news'
import { keepFile } from '@/platform/files'
import { storage } from '@/platform/storage'
import { endWaiting, notice, showLoading } from '@/platform/toast'
import { store } from '@/store'
import { getCMSToken, GetSheqvConfig, uploadFile, type CommunityRecord } from './community'
import { startServer } from './testServer'

vi.mock('@/settings', () => ({ isTestBuild: false, get filesServer() { return here.url } }))
vi.spyOn(console, 'error').mockImplementation(() => {})

const here = await startServer()
const there = await startServer()
const enter = (jdbcmsUrl = `${here.url}/jdbcms`) =>
  storage.set('shequmessage', { baseUrl: here.url, jdbcmsUrl } as CommunityRecord)

beforeEach(() => {
  here.received.length = 0
  storage.clear()
  notice.text = ''
  enter()
  store.set_token('mine')
})

const config = { shi: [], qu: [], shequ: [], minyi: [] }

test.each([
  ['a configuration', { body: config }, true, ''],
  ['nothing', { body: '' }, false, '未获取到社区信息，请尝试重新打开应用'],
  ['a refusal', { status: 500, body: config }, false, '未获取到社区信息，请尝试重新打开应用'],
  ['no answer', undefined, false, ''],
])('the communities to choose from: %s', async (_, reply, isKept, words) => {
  here.reply = () => reply
  showLoading()
  const [ok] = await GetSheqvConfig()
  expect([ok, storage.get('shequconfig'), notice.text]).toEqual([isKept, isKept ? config : undefined, words])
  expect(notice.loading).toBe(reply ? '加载中' : '')

  notice.text = ''
  const given = GetSheqvConfig()
  endWaiting()
  showLoading('正在登录')
  await given
  expect([notice.text, notice.loading]).toEqual(['', '正在登录']) // nothing to do with the page that came after
})

test('articles come from the community, or with a token of its own from the street office', async () => {
  here.reply = ({ path }) => ({ body: path.endsWith('/token') ? 'street' : { data: [], count: 0 } })
  await getCMSToken()
  here.reply = ({ path }) => path.endsWith('/token') ? { status: 500, body: 'broken' } : { body: { data: [], count: 0 } }
  await getCMSToken()
  here.received.length = 0

  expect(await bodyOf(getContentList(7, 2))).toEqual({ data: [], count: 0 })
  await getContentList(7, 2, true)
  const query = [['Page', '2'], ['PageSize', '10']]
  expect(here.received).toMatchObject([
    { path: '/api/cms/public/content/7', query, headers: { token: 'mine' } },
    { path: '/jdbcms/api/cms/public/content/7', query, headers: { token: 'street' } },
  ])

  enter(`${there.url}/jdbcms`)
  await getChannel(true)
  enter(there.url)
  await getChannel(true)
  expect(there.received.filter(({ path }) => path.endsWith('/channel')))
    .toMatchObject([{ headers: { token: '' } }, { headers: { token: '' } }])
})

test.each([
  [401, []],
  [200, { message: '维护中' }],
  [200, '<html>'],
])('an article answer with status %i and the body %j resolves, but is read as a failure', async (status, body) => {
  here.reply = () => ({ status, body })
  expect(await getChannel()).toMatchObject({ statusCode: status, data: body })
  await expect(bodyOf(getChannel())).rejects.toMatchObject({ statusCode: status })
})

test.each([{}, { message: '维护中' }])('%j is no article', async body => {
  here.reply = () => ({ body })
  await expect(bodyOf(getContent(7))).rejects.toMatchObject({ statusCode: 200 })
})

test.each([
  [200, ['/a/b/c/d.jpg'], '/a/b/c/d.jpg'],
  [200, [], '无效的响应格式'],
  [500, ['磁盘已满'], '无效的响应格式'],
  [500, '<html>', '解析响应失败'],
])('a photo for the general store, answered with %i and %j', async (status, body, outcome) => {
  here.reply = () => ({ status, body })
  const path = keepFile(new File(['photo'], 'a.jpg'))
  expect(await uploadFile(path).catch((error: Error) => error.message)).toBe(outcome)
  expect(here.received).toMatchObject([{ path: '/api/fileUpload', headers: { token: 'mine' } }])
})
