// @vitest-environment node
import { expect, test } from 'vitest'
import { phoneOf } from '../../seed/users'
import { ownPlace, ownWorld, send } from '../../testClient'

const GRID_MEMBER = phoneOf('GridMember')
const PARTY_MEMBER = phoneOf('PartyMember')
const SECRETARY = phoneOf('CommunitySecretary')
const PARTY_BRANCH = phoneOf('PartyBranch')
/**
 * Three accounts share this number, so a code alone doesn't log in; one of them has to be chosen.
 */
const SEVERAL_ACCOUNTS = '13800000210'

/** A phone with the app: keeps its token, asks like "PUT /user/info/7", and hears status and answer. */
function newPhone() {
  // Kept by each phone for itself, so that two phones in a test are two sessions. It is empty
  // until `renewToken` is called.
  let token = ''
  // Only the first space is replaced: "GET /user" is sent as "GET /api/user".
  const ask = async (call: string, body?: object) => {
    const response = await send(call.replace(' ', ' /api'), body, { Token: token })
    const text = await response.text()
    // Tokens and pictures come as plain text, known by how they begin; everything else must be
    // JSON, or parsing throws.
    return { status: response.status, data: text.startsWith('t-') || text.startsWith('data:') ? text : JSON.parse(text) }
  }
  return {
    ask,
    /** What the answer holds; only for questions that must succeed. */
    async get(path: string) {
      const { status, data } = await ask(`GET ${path}`)
      // The path is compared along with the status only so that a failure names it.
      expect([path, status]).toEqual([path, 200])
      return data
    },
    async renewToken() {
      // The old token goes along with the request, which is how somebody logged in can get the
      // same one back.
      token = (await ask('GET /public/token')).data
      return token
    },
    async readCaptcha() {
      const { data } = await ask('GET /public/captch?easy=true')
      // The picture is an SVG in a data address, so its four characters can be read from the text
      // element.
      return />(\w{4})<\/text>/.exec(decodeURIComponent(data))![1]!
    },
    async sendCode(phoneNumber: string, msgcaptcha = '123456') {
      // Asks for a code and at once tries to log in with one. The answer is that of the login, and
      // passing another code gives a failed attempt.
      await ask('POST /public/msgcaptcha', { PhoneNumbers: phoneNumber })
      return ask('POST /public/phonelogin', { phoneNumber, msgcaptcha })
    },
  }
}

/**
 * Works only for a number with one account. The token has to come first, as a login without one
 * gets a 402.
 */
async function loggedIn(phoneNumber: string) {
  const phone = newPhone()
  await phone.renewToken()
  expect((await phone.sendCode(phoneNumber)).status).toBe(200)
  return phone
}

test('a token stays the same while somebody is logged in with it, and ends with the account', async () => {
  const phone = newPhone()
  const anonymous = await phone.renewToken()
  // Nobody is logged in yet, so each renewal gives another token.
  expect(await phone.renewToken()).not.toBe(anonymous)
  // The same missing login is answered with 401 here and with 402 by `/user`.
  expect((await phone.ask('GET /public/onlineState')).status).toBe(401)
  expect((await phone.ask('GET /user')).status).toBe(402)

  await phone.sendCode(GRID_MEMBER)
  expect(await phone.renewToken()).toBe(await phone.renewToken())
  expect((await phone.ask('GET /public/onlineState')).status).toBe(200)
  const user = await phone.get('/user')
  expect(user).toMatchObject({ phone: GRID_MEMBER, role: { tag: 'GridMember' } })
  expect(user).not.toHaveProperty('password')

  // Deleting the account ends its session at once, and its number no longer logs in even with a
  // fresh code.
  expect((await phone.ask('DELETE /user/cancel', {})).status).toBe(200)
  expect((await phone.ask('GET /public/onlineState')).status).toBe(401)
  expect((await phone.sendCode(GRID_MEMBER)).status).toBe(400)
})

test('a message code proves one phone, once', async () => {
  const phone = newPhone()
  expect((await phone.sendCode(GRID_MEMBER)).status, 'no token').toBe(402)
  await phone.renewToken()
  expect((await phone.sendCode(GRID_MEMBER, '654321')).status, 'wrong code').toBe(400)
  // This code belongs to the token of `phone`; `other` knows the right digits but never asked for
  // them.
  await phone.ask('POST /public/msgcaptcha', { PhoneNumbers: PARTY_MEMBER })
  const login = { phoneNumber: PARTY_MEMBER, msgcaptcha: '123456' }
  const other = newPhone()
  await other.renewToken()
  expect((await other.ask('POST /public/phonelogin', login)).status, 'a code of another token').toBe(400)
  // Still succeeds, so the attempt under the other token has not used up the code.
  expect((await phone.ask('POST /public/phonelogin', login)).status).toBe(200)
  expect((await phone.ask('POST /public/phonelogin', login)).status, 'used code').toBe(400)
})

test('a message code can\'t be guessed: after five wrong tries it is gone', async () => {
  const phone = newPhone()
  await phone.renewToken()
  await phone.ask('POST /public/msgcaptcha', { PhoneNumbers: GRID_MEMBER })
  const login = async (msgcaptcha: string) =>
    (await phone.ask('POST /public/phonelogin', { phoneNumber: GRID_MEMBER, msgcaptcha })).status
  // Sends 654320 to 654324, all wrong.
  for (let i = 0; i < 5; i++) expect(await login(`65432${i}`)).toBe(400)
  // The right code, refused because the five attempts are spent. A new code, requested below,
  // starts afresh.
  expect(await login('123456')).toBe(400)
  expect((await phone.sendCode(GRID_MEMBER)).status, 'a new code').toBe(200)
})

test('of several accounts behind a phone, one can be chosen, and no other', async () => {
  const phone = newPhone()
  await phone.renewToken()
  const choose = (account: string) => phone.ask('POST /public/login/account', { account })
  expect((await choose(GRID_MEMBER)).status, 'before any code').toBe(400)

  const { data } = await phone.sendCode(SEVERAL_ACCOUNTS)
  // The login answers with a list instead of an account. The empty object accepts whatever the
  // second entry holds; its role is checked at the end.
  expect(data).toMatchObject({ code: 50001, list: [{ role: { tag: 'GridMember' } }, {}, { role: { tag: 'INHABITANT' } }] })
  expect((await phone.ask('GET /user')).status, 'before the choice').toBe(402)
  // Refused although the account exists, as it is not behind the proven number. The choice itself
  // stays open, as the next line shows.
  expect((await choose(GRID_MEMBER)).status, 'an account of another phone').toBe(400)
  expect((await choose(data.list[1].account)).status).toBe(200)
  expect(await phone.get('/user')).toMatchObject({ role: { tag: 'PartyMember' } })
})

test('a resident, and a role that the app does not let in, read nothing of a community', async () => {
  const resident = newPhone()
  await resident.renewToken()
  const { data } = await resident.sendCode(SEVERAL_ACCOUNTS)
  // The third entry is the resident.
  await resident.ask('POST /public/login/account', { account: data.list[2].account })

  // The resident is logged in but has no place in a community; the other phone has a role that is
  // turned away by the same routes.
  for (const phone of [resident, await loggedIn('13800000209')]) {
    await phone.get('/user') // by which the app knows whom it turns away
    for (const list of ['gridmember', 'qrcodeinfo', 'vacanthousing', 'grid']) {
      expect((await phone.ask(`GET /qingchuan/${list}/list`)).status, list).toBe(403)
    }
  }
})

test('a password needs the text of the last picture, which serves once', async () => {
  const phone = newPhone()
  await phone.renewToken()
  const login = async (captcha: string, password = 'Civora2026') =>
    (await phone.ask('POST /public/login', { account: GRID_MEMBER, password, captcha })).status
  // Read once and used for two attempts. The first fails on the password and still uses up the
  // picture, so the second fails with the right password.
  const captcha = await phone.readCaptcha()
  expect(await login(captcha, 'wrong')).toBe(400)
  expect(await login(captcha)).toBe(400)
  // Lower case is accepted too.
  expect(await login((await phone.readCaptcha()).toLowerCase())).toBe(200)
})

test('nobody changes other users, or gets a role by asking for it', async () => {
  const phone = await loggedIn(GRID_MEMBER)
  const { id } = await phone.get('/user')
  // The wished role is sent along with permitted changes. The request succeeds, but the role must
  // stay what it was.
  const wish = { nickname: '林小燕', phone: GRID_MEMBER, roleId: 'role-admin' }
  expect((await phone.ask(`PUT /user/info/${id + 1}`, wish)).status).toBe(403)
  expect((await phone.ask(`PUT /user/info/${id}`, wish)).status).toBe(200)
  expect(await phone.get('/user')).toMatchObject({ nickname: '林小燕', role: { tag: 'GridMember' } })

  // Registering takes both a message code and a picture. It succeeds, yet the new number can't log
  // in afterwards, so the wished role opens nothing.
  const newcomer = { phoneNumber: '13900000000', name: '新人', roleId: 'role-admin', msgcaptcha: '123456' }
  await phone.ask('POST /public/msgcaptcha', { PhoneNumbers: newcomer.phoneNumber })
  const captcha = await phone.readCaptcha()
  expect((await phone.ask('POST /public/register', { ...newcomer, captcha })).status).toBe(200)
  expect((await newPhoneLogin(newcomer.phoneNumber)).status).toBe(400)
})

test('an account without a phone number is open to nobody', async () => {
  // Changes the world directly. The session has no proven number either, and a missing number must
  // not count as equal to a missing number.
  Object.assign(ownWorld().users.find(one => one.account === GRID_MEMBER)!, { phone: undefined })
  const phone = newPhone()
  await phone.renewToken()
  expect((await phone.ask('POST /public/login/account', { account: GRID_MEMBER })).status).toBe(400)
  expect((await phone.ask('GET /user')).status).toBe(402)
})

test('a phone number is changed only to one that is well-formed and free', async () => {
  const phone = await loggedIn(GRID_MEMBER)
  const { id } = await phone.get('/user')
  const change = async (number: unknown) => (await phone.ask(`PUT /user/info/${id}`, { nickname: '林晓燕', phone: number })).status
  // In order: missing, null, empty, one digit short, a wrong first digit, a number instead of a
  // string, and a number that another account has.
  for (const number of [undefined, null, '', '1380000020', '23800000201', 13900000001, PARTY_MEMBER]) {
    expect(await change(number), String(number)).toBe(400)
  }
  // None of the refused values may have been stored.
  expect(await phone.get('/user')).toMatchObject({ phone: GRID_MEMBER })
  expect(await change('13900000001')).toBe(200)
  expect((await newPhoneLogin('13900000001')).status).toBe(200)
})

test('who shares a number with other accounts can keep it', async () => {
  const phone = newPhone()
  await phone.renewToken()
  const { data: { list: [{ account }] } } = await phone.sendCode(SEVERAL_ACCOUNTS)
  await phone.ask('POST /public/login/account', { account })
  const { id } = await phone.get('/user')
  // The check for a free number must pass over an unchanged one, though other accounts have it
  // too.
  expect((await phone.ask(`PUT /user/info/${id}`, { nickname: '小蒋', phone: SEVERAL_ACCOUNTS })).status).toBe(200)
})

test.each(['msgcaptcha', 'phonelogin', 'login', 'login/account', 'register'])('/%s checks its body', async path => {
  const phone = newPhone()
  await phone.renewToken()
  // With token and picture in place, a refusal can only be about the body.
  await phone.readCaptcha()
  // No body, an array, and an object with values of the wrong type. Each must give a 400 with a
  // message and nothing else, rather than a crash.
  for (const body of [undefined, [], { PhoneNumbers: {}, phoneNumber: {}, account: {}, captcha: 5 }]) {
    expect(await phone.ask(`POST /public/${path}`, body)).toEqual({ status: 400, data: { message: expect.any(String) } })
  }
})

/**
 * Like `loggedIn`, but returns the answer to the login unchecked, so that failures can be tested
 * as well.
 */
async function newPhoneLogin(phoneNumber: string) {
  const phone = newPhone()
  await phone.renewToken()
  return phone.sendCode(phoneNumber)
}

test('a party member sees what is left to do, and it shrinks with every visit and finished task', async () => {
  const phone = await loggedIn(PARTY_MEMBER)
  const { id: userId } = await phone.get('/user')
  const { data: [member] } = await phone.get(`/qingchuan/partymember/partymember/list?UserId=${userId}`)
  const counts = () => phone.get(`/qingchuan/partymemberscore/${member.id}/incompletestatistics?id=${member.id}`)
  // These counts come from the seeded data and change with it.
  expect(await counts()).toMatchObject({ notVisitNumber: 2, notCompleteNumber: 3, isManyPeopleTask: false })
  const before = await phone.get('/qingchuan/statistics/partymember/count')

  const { households, visits, tasks } = ownPlace()
  // A household this member has not visited yet is needed for the open visits to fall by one.
  const visited = new Set(visits.filter(one => one.userId === userId).map(one => one.residentsId))
  const { id: residentsId } = households.find(one => one.partyMemberId === userId && !visited.has(one.id))!
  // Copies a seeded visit and replaces only who visited whom.
  visits.push({ ...visits[0]!, userId, residentsId })
  const { taskNumbers: [taskNumber] } = await counts()
  // Marks just this member's part of the task as done; those of other participants stay as they
  // are.
  tasks.find(one => one.taskNumber === taskNumber)!.participants.find(one => one.userId === userId)!.isComplete = true

  expect(await counts()).toMatchObject({ notVisitNumber: 1, notCompleteNumber: 2 })
  // The finished task leaves these statistics alone; only the visit adds to them.
  expect(await phone.get('/qingchuan/statistics/partymember/count'))
    .toEqual({ ...before, visitsCount: before.visitsCount + 1 })
})

test('a grid member and a branch see their own count only', async () => {
  const [ownGrid, otherGrid] = ownPlace().grids
  const gridMember = await loggedIn(GRID_MEMBER)
  // The id is sent in the path and again in the query.
  const openVisits = (grid: number) => gridMember.ask(`GET /qingchuan/gridmemberworklog/${grid}/incompletestatistics?id=${grid}`)
  expect(await openVisits(ownGrid!.id)).toEqual({ status: 200, data: 4 })
  expect((await openVisits(otherGrid!.id)).status).toBe(403)

  const branch = await loggedIn(PARTY_BRANCH)
  const [own, other] = ownPlace().partyBranches
  const openMeetings = (id: number) => branch.ask(`GET /qingchuan/partybranchsecretary/${id}/incompletestatistics?id=${id}`)
  expect(await openMeetings(own!.id)).toEqual({ status: 200, data: 3 })
  expect((await openMeetings(other!.id)).status).toBe(403)
  // The path names another district, so the role alone doesn't help.
  expect((await branch.ask('GET /wutong/partybranch')).status, 'another district').toBe(403)
})

test('a request is decided once, by the secretary', async () => {
  const find = '/qingchuan/gridmemberrecord?Guid=civora-request-1'
  const secretary = await loggedIn(SECRETARY)
  const { data: [request] } = await secretary.get(find)
  const decision = `PATCH /qingchuan/gridmemberrecord/${request.id}?id=${request.id}`
  // Refused for the role, and the request stays open for the secretary in the next step.
  expect((await (await loggedIn(GRID_MEMBER)).ask(decision, { isAgreed: true })).status).toBe(403)
  expect((await secretary.ask(decision, { isAgreed: false })).status).toBe(200)
  // The opposite decision comes too late, and the first one must still stand below.
  expect((await secretary.ask(decision, { isAgreed: true })).status).toBe(400)
  expect((await secretary.get(find)).data).toMatchObject([{ isAgreed: false }])
})

test('articles: a page at a time, and every reading counts', async () => {
  // No token is fetched: articles can be read without one.
  const phone = newPhone()
  const channels = await phone.get('/cms/public/channel')
  const { id } = channels.find((one: { indexName: string }) => one.indexName === 'tongzhigonggao')
  // With 23 articles and ten to a page, the third page holds the last three.
  const { data, count } = await phone.get(`/cms/public/content/${id}?Page=3&PageSize=10`)
  expect([data.length, count, data[0].channelName]).toEqual([3, 23, '通知公告'])
  const article = await phone.get(`/cms/public/content/detail?id=${data[0].id}`)
  // The answer already includes the reading that this very request makes.
  expect(article).toMatchObject({ hits: data[0].hits + 1, content: expect.stringContaining('<p>') })
})
