// @vitest-environment node
import { Hono } from 'hono'
import { expect, test } from 'vitest'
import { z } from 'zod'
import { ownWorld, send, withPhotos } from '../testClient'
import { refuse, type Env } from './frame'
import { body, code, filled, flag, listOf, photos, query, text, whole } from './input'

const visit = z.object({
  words: filled('请填写内容!'), note: text, home: whole, way: code([1, 2]), isUrgent: flag, people: z.array(whole), door: photos, room: photos,
})

const echo = new Hono<Env>()
  .use(async (c, next) => {
    // body stores uploads in c.var.world after the handler, so this must be set before the routes
    // run.
    c.set('world', ownWorld())
    await next()
  })
  .get('/', query(z.object({ ids: listOf(whole) })), c => c.json(c.req.valid('query')))
  .post('/', body(visit), c => {
    // Refuses after the check has passed, to show that body keeps uploads only when the response
    // is ok.
    if (c.req.valid('json').isUrgent) throw refuse('不行!', 403)
    return c.json(c.req.valid('json'))
  })

async function post(sent: FormData | string, headers?: Record<string, string>) {
  const response = await echo.request('/', { method: 'POST', body: sent, headers })
  return [response.status, await response.json()]
}

/**
 * '007' must stay a text although it looks like a number, while home, way and isUrgent must come
 * back from texts as number and truth value.
 */
const form = { words: '007', home: -1, way: 2, isUrgent: false, people: [7, 8] }
/**
 * '/files/civora/photos/x.jpg' splits into an empty first piece and four more; the name is at 4.
 */
const look = (path: string) => send(`GET /image/common/${path.split('/')[4]}`)

test('a form is the same record as JSON and in parts, and its photos are shown again', async () => {
  // role is not in the schema and is dropped; the fields left out come back empty.
  expect(await post(JSON.stringify({ ...form, role: 'boss' }))).toEqual([200, { ...form, note: '', door: [], room: [] }])

  // room is sent both as an empty text and as files; the paths must win, as formOfParts spreads
  // them after the values.
  const [, { door, room, ...rest }] = await post(...withPhotos({ ...form, room: '' }, { door: 1, room: 2 }))
  expect(rest).toEqual({ ...form, note: '' })
  const shown = await Promise.all([...door, ...room].map(look))
  expect(await Promise.all(shown.map(one => one.text()))).toEqual(['door', 'room0', 'room1'])
  expect(shown[0]!.headers.get('content-type')).toBe('image/jpeg')
  expect((await look(door[0].replace('.jpg', '0.jpg'))).status).toBe(404)
})

// A string is sent as the raw body, an object is laid over the valid form. JSON.stringify leaves
// out an undefined home, so that row tests a missing field.
test.each([
  ['{', '请求内容无法读取!'],
  ['null', '请求内容不能为空!'],
  ['[]', '请求内容不正确!'],
  [{ words: ' ' }, '请填写内容!'],
  [{ home: undefined }, '参数 home 不能为空!'],
  [{ home: '' }, '参数 home 不正确!'],
  [{ home: true }, '参数 home 不正确!'],
  [{ way: 3 }, '参数 way 不正确!'],
  [{ isUrgent: 'no' }, '参数 isUrgent 不正确!'],
  [{ people: [7, 'x'] }, '参数 people.1 不正确!'],
  [{ door: ['/files/civora/photos/../../x.jpg'] }, '参数 door.0 不正确!'],
])('%j is refused: %s', async (wrong, message) => {
  expect(await post(typeof wrong === 'string' ? wrong : JSON.stringify({ ...form, ...wrong }))).toEqual([400, { message }])
})

test('nothing is kept of a refused form, and nothing but pictures of any', async () => {
  expect((await post(...withPhotos({ ...form, way: 3 }, { door: 1 })))[0]).toBe(400)
  expect((await post(...withPhotos({ ...form, isUrgent: true }, { door: 1 })))[0]).toBe(403)
  const [parts, headers] = withPhotos(form, { door: 1 })
  parts.append('room', new File(['<svg onload="alert(1)"/>'], 'photo.jpg', { type: 'image/svg+xml' }))
  // The valid door photo came in the same form and must not be kept either.
  expect(await post(parts, headers)).toEqual([400, { message: '只能上传图片!' }])
  expect(await post('no parts', { 'content-type': 'multipart/form-data; boundary=x' })).toEqual([400, { message: '请求内容无法读取!' }])
  // The first test stores three photos, so this zero also needs a fresh world for each test.
  expect(ownWorld().uploads.size).toBe(0)
})

test.each([['', []], ['ids=4', [4]], ['ids=4&ids=5', [4, 5]]])('the query "%s" gives the list %j', async (asked, ids) => {
  // The query holds texts: '4' is wrapped into a list by listOf, then made a number by whole.
  expect(await (await echo.request(`/?${asked}`)).json()).toEqual({ ids })
})

test('a broken address is no picture', async () => {
  // The last escape is cut short and can't be decoded; that must end in a 404, not in a server
  // error.
  expect((await send('GET /image/common/%E0%A4%A.jpg')).status).toBe(404)
})
