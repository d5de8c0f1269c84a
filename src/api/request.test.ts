/*
 * Runs the request client against two real local servers, with the interceptors installed and page
 * navigation mocked. A test sets a server's reply, makes calls, then looks at the outcome, at what
 * the server received, and at the token, storage and notice left behind. The community record in
 * storage decides which server a call goes to, so rewriting it in mid-call plays a change of
 * community. The tests share this state, which is why it is set up anew before each.
 */
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { keepFile } from '@/platform/files'
import { TIMEOUT } from '@/platform/http'
import { relaunch, topPage } from '@/platform/pages'
import { storage } from '@/platform/storage'
import { notice } from '@/platform/toast'
import { store } from '@/store'
import { setToken, type CommunityRecord } from './community'
import { installInterceptors } from './interceptors'
import { inCommunity } from './path'
import { del, get, patch, post, put, upload } from './request'
import type { UserRecord } from './session'
import { startServer } from './testServer'

// Vitest hoists this above the imports, so code that imports the module gets this plain topPage; a
// test fills in its value to choose the page the user is on.
vi.mock('@/platform/pages', () => ({ relaunch: vi.fn(), topPage: { value: undefined } }))

const here = await startServer()
const there = await startServer()
const enter = ({ url }: typeof here, prefix = '/core') =>
  storage.set('shequmessage', { baseUrl: url, prefix } as CommunityRecord)

// Without these hooks the client's defaults apply: the bare path would stay the address, and a 402
// would have no consequences.
installInterceptors()
vi.spyOn(console, 'error').mockImplementation(() => {})
vi.spyOn(console, 'warn').mockImplementation(() => {})

beforeEach(() => {
  for (const server of [here, there]) {
    server.received.length = 0
    server.reply = () => ({})
  }
  // The order matters: clearing after enter would wipe the community again, and the token comes
  // last because it belongs to the current community.
  storage.clear()
  notice.text = ''
  enter(here)
  store.set_token('mine')
})

test('every method brings the body of a good answer', async () => {
  here.reply = () => ({ body: [1] })
  const body = { name: '王小明' }
  for (const call of [get, post, put, del, patch]) expect(await call('/user', body)).toEqual([1])

  // PATCH travels as POST with its real method in a header, and GET has no body although it was
  // given data.
  const sent = here.received.map(({ method, headers, body }) => [method, headers['method-polyfill'], body])
  const json = JSON.stringify(body)
  expect(sent).toEqual([
    ['GET', undefined, ''],
    ['POST', undefined, json],
    ['PUT', undefined, json],
    ['DELETE', undefined, json],
    ['POST', 'PATCH', json],
  ])
})

test('a refusal rejects with the whole answer, and speaks unless only something was read', async () => {
  here.reply = () => ({ status: 400, body: { message: '名称已存在' } })
  const refusal = { statusCode: 400, data: { message: '名称已存在' } }
  await expect(get('/user')).rejects.toMatchObject(refusal)
  expect(notice.text).toBe('')
  await expect(post('/user')).rejects.toMatchObject(refusal)
  expect(notice.text).toBe('名称已存在')
  expect(store.getToken()).toBe('mine')
})

test('no answer, or a late one, is a failure', async () => {
  here.reply = () => undefined
  await expect(get('/user')).rejects.toEqual({ errMsg: '网络连接失败，请重试！' })
  // A write whose answer is lost may still have been carried out, hence isUnsure. messageOf then
  // yields no text, so no toast appears and the caller has to explain.
  await expect(post('/user')).rejects.toEqual({ errMsg: '网络连接失败，请重试！', isUnsure: true })

  // the time runs out when the server has the request, however long that takes
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  onTestFinished(() => { vi.useRealTimers() })
  // This promise never settles, so the timeout alone can end the call; advancing the faked clock
  // triggers it without real waiting.
  here.reply = () => new Promise(() => { vi.advanceTimersByTime(TIMEOUT.request) })
  await expect(get('/user')).rejects.toEqual({ errMsg: '网络超时，请重试！' })
})

test.each([
  ['Birchley市', ['/pages/login/index', { type: 'Birchley市' }]],
  ['jiuji', ['/pages/login/temporary']],
])('the end of the session on a page of type %s clears the phone and leads to a login, once', async (type, login) => {
  storage.set('user', { id: 7 } as UserRecord)
  Object.assign(topPage, { value: { route: { path: '/some/page' }, query: { type } } })
  here.reply = () => ({ status: 402 })
  // beforeEach leaves this mock alone, so calls from the previous case would count here.
  vi.mocked(relaunch).mockClear()
  // Both calls leave with the same token and both are refused, yet the list of relaunch calls
  // below must hold a single entry.
  await Promise.allSettled([get('/user'), get('/task')])
  expect(storage.get('shequmessage')).toBeUndefined()
  expect(store.getToken()).toBe('')
  expect(vi.mocked(relaunch).mock.calls).toEqual([login])
})

test('a token that the server drops before a login is given up, and nothing else', async () => {
  // No user is stored here, unlike in the test above; the token goes, but other stored values must
  // stay.
  storage.set('yinsiCommit', true)
  here.reply = () => ({ status: 402 })
  await expect(post('/public/msgcaptcha')).rejects.toMatchObject({ statusCode: 402 })
  expect([store.getToken(), storage.get('yinsiCommit')]).toEqual(['', true])
})

test.each([
  ['a request without a token', '', {}],
  ['a trial', 'mine', { isTrial: true }],
])('the end of the session, told to %s, ends nothing', async (_, token, manner) => {
  store.set_token(token)
  here.reply = () => ({ status: 402 })
  await expect(get('/user', {}, manner)).rejects.toMatchObject({ statusCode: 402 })
  expect(storage.get('shequmessage')).toBeDefined()
})

// The first three samples start with a tag, even after blanks or in capitals; the last starts with
// text and is recognised by its br tag. toEqual also makes sure that a write is not marked
// isUnsure here.
test.each(['<!DOCTYPE html><title>请先登录</title>', '\n <HTML>', '<script>location = "/portal"</script>', '请先登录<br>'])(
  'the web page %j is no answer', async body => {
    here.reply = () => ({ body })
    for (const call of [get, post, upload]) await expect(call('/user', {})).rejects.toEqual({ errMsg: '网络连接失败，请重试！' })
  })

// The third sample has brackets and an escaped quote inside a string, so merely counting brackets
// would misjudge it; the last closes its inner array but not the object. Unlike a web page, such
// an answer leaves a write in doubt.
test.each(['{', '{"id":7,"name":"王', '[{"a":"]}\\"","b":tr', '[1,2,', '{"data":[]'])('JSON that breaks off at %s is no answer', async body => {
  here.reply = () => ({ body })
  await expect(get('/user')).rejects.toEqual({ errMsg: '网络连接失败，请重试！' })
  for (const call of [post, upload]) await expect(call('/user', {})).rejects.toMatchObject({ isUnsure: true })
})

// These look like pages or broken JSON but are neither: a br tag quoted inside JSON, or plain text
// that opens with a bracket, closed or not.
test.each([
  '添加成功', { content: '第一行<br>第二行' }, '[转街道]已处理', '[转街道', '[1]号楼', '["急"]请处理', '[12:30]', '{已办}',
])('%j is an answer', async body => {
  here.reply = () => ({ body })
  for (const call of [get, post, upload]) await expect(call('/user', {})).resolves.toBeTruthy()
})

// The second number lies above 2^53, where a double can no longer hold every integer; parsed, its
// last digits would change, so it stays a string.
test.each([
  ['12345', 12345],
  ['990102199003070012', '990102199003070012'],
])('the digits %s are all there', async (body, answer) => {
  here.reply = () => ({ body })
  expect(await get('/user')).toBe(answer)
})

test.each([502, 504])('a gateway\'s %i leaves a write in doubt, and fails a read', async status => {
  here.reply = () => ({ status, body: '<h1>Gateway</h1>' })
  for (const call of [post, upload]) await expect(call('/user', {})).rejects.toMatchObject({ isUnsure: true })
  // The page check applies to status 200 alone, so the HTML body doesn't hide the status from a
  // reader.
  await expect(get('/user')).rejects.toMatchObject({ statusCode: status })
})

test('a late word about an earlier session leaves the current one alone', async () => {
  here.reply = () => ({ status: 402 })
  // The request runs synchronously up to its first await, so it already carries the token 'mine'
  // when the next line replaces it.
  const late = get('/user')
  store.set_token('next')
  await expect(late).rejects.toMatchObject({ statusCode: 402 })
  expect(store.getToken()).toBe('next')
})

test.each<[string[], Record<string, string>, string[]]>([
  [[], {}, []],
  [['a'], {}, ['photo']],
  [['a', 'b', 'c'], { 'unifile-arr': 'photo' }, ['photo0', 'photo1', 'photo2']],
])('an upload of the files %j', async (names, headers, parts) => {
  const photo = names.map(name => keepFile(new File([`content of ${name}`], `${name}.jpg`)))
  // For the first two cases the last argument is undefined, which falls back to null, so the
  // client sets no unifile-arr header.
  await upload('/log', { photo }, { text: '50% & 多' }, true, 'people', headers['unifile-arr'])

  const { body, ...sent } = here.received[0]!
  expect(sent).toMatchObject({
    path: '/api/log', headers: { token: 'mine', 'method-polyfill': 'PATCH', 'formdata-arr': 'people', ...headers },
  })
  // The space before name keeps filename="…" from matching. Form fields come before the files.
  expect([...body.matchAll(/ name="(\w+)"/g)].map(part => part[1])).toEqual(['text', ...parts])
  for (const text of ['50% & 多', ...names.map(name => `content of ${name}`)]) expect(body).toContain(text)
})

test.each(['a b', 'a&b=c', 'a/b', '50%', '%2F', '+', '#?', '幸福里'])('%j arrives as it was sent', async value => {
  await get(inCommunity`/house/${value}/list?id=${value}`)
  await get('/house', { value })
  await post('/house', { value })

  const [inPath, inQuery, inBody] = here.received
  // Splitting comes before decoding, so the slash in 'a/b', sent as %2F, stays within one segment.
  expect(inPath!.path.split('/').map(decodeURIComponent)).toEqual(['', 'api', 'core', 'house', value, 'list'])
  expect(inPath!.query).toEqual([['id', value]])
  expect(inQuery!.query).toEqual([['value', value]])
  expect(JSON.parse(inBody!.body)).toEqual({ value })
})

test('after a change of community the next call goes there, without the token of the other server', async () => {
  // Not awaited on purpose: address and token are fixed at the call, so the switch below must not
  // redirect it.
  const first = get(inCommunity`/task`)
  enter(there, '/lake')
  await Promise.all([first, get(inCommunity`/task`)])
  expect(here.received).toMatchObject([{ path: '/api/core/task', headers: { token: 'mine' } }])
  expect(there.received).toMatchObject([{ path: '/api/lake/task', headers: { token: '' } }])
})

test('a session token that comes after a change of community is dropped', async () => {
  here.reply = () => ({ body: 'late' })
  const asked = setToken()
  enter(there)
  await expect(asked).rejects.toThrow()
  expect(store.getToken()).toBe('')
  // Going back shows that the late token was not stored for the community that asked for it
  // either.
  enter(here)
  expect(store.getToken()).toBe('mine')
})

test('of two session tokens asked for at once the first stays, and both askers go on', async () => {
  let count = 0
  // Numbered replies tell the two answers apart; which one arrives first is not fixed, so the
  // pattern below accepts either.
  here.reply = () => ({ body: `new${++count}` })
  await Promise.all([setToken(), setToken()])
  expect(store.getToken()).toMatch(/^new\d$/)
})

test('without a community nothing is sent, and nobody waits for an answer', async () => {
  storage.remove('shequmessage')
  for (const call of [get, post, upload]) await expect(call('/log', {})).rejects.toHaveProperty('errMsg')

  enter(here)
  await get('/later') // what was sent before would be there by now
  // toMatchObject also compares the length of an array, so a request sent earlier would fail this.
  expect(here.received).toMatchObject([{ path: '/api/later' }])
})
