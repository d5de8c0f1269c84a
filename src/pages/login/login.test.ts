/*
 * Starts the whole app against a local test server, once for every state in which a phone may have
 * been left, and checks the page it arrives at, a text on it and what is stored afterwards. Each
 * case fills the storage, tells the server how to answer and relaunches the entry page, which
 * either goes on with the held session or prepares a new login. The app is mounted just once, so
 * storage and notice are emptied between cases. Two smaller tests cover the forgetting of an SMS
 * code and the lookup of communities, without any page.
 */
import { createApp, defineComponent, h } from 'vue'
import { beforeEach, describe, expect, test, vi } from 'vitest'
import type { CommunityConfig, CommunityRecord } from '@/api/community'
import { installInterceptors } from '@/api/interceptors'
import type { UserRecord } from '@/api/session'
import { startServer } from '@/api/testServer'
import App from '@/App.vue'
import { relaunch, topPage } from '@/platform/pages'
import { storage } from '@/platform/storage'
import { notice } from '@/platform/toast'
import { builtInCommunities } from '@/settings'
import { endSession, leaveAccount } from '@/store/account'
import { cityNamed, communityToday } from './communities'

vi.mock('@/api/update', () => ({ fetchUpdateFile: async () => ({}) }))
// The entry page is the real one, while home is a stub with a single word, enough to see that it
// was reached. Other paths have no route.
vi.mock('@/routes', () => {
  const routes: Record<string, object> = {
    '/pages/login/temporary': { page: () => import('./EntryPage.vue') },
    '/pages/index/homeLayout': { tab: 0, page: async () => ({ default: defineComponent(() => () => h('p', '首页')) }) },
  }
  return { findRoute: (path: string) => routes[path] && { path, title: path, bar: 'own', pullDown: false, ...routes[path] } }
})

// Vitest waits for an async `describe` while it collects tests, so the server's address is known
// before the table below is built from it.
describe('the start of the app', async () => {
  const server = await startServer()
  const [first, second] = builtInCommunities as [CommunityRecord, CommunityRecord]
  // Changed in place: the app reads the same objects from the settings, and so talks to the test
  // server.
  first.baseUrl = second.baseUrl = server.url
  // Differs from the built-in communities by name and layout, and has positions as the picker
  // gives them. A session in it must keep it as stored.
  const picked = { ...first, name: '云溪社区', version: 'cobbwell', index: [0, 0, 0] } as CommunityRecord

  const sunli = { id: 7, nickname: '孙丽', role: { tag: 'GridMember' } } as UserRecord
  const visitor = { ...sunli, role: { tag: 'InfoMember' } } as unknown as UserRecord
  const remembered = { shequmessage: picked, user: sunli, token: 'live' }
  const other = { ...remembered, user: { ...sunli, id: 8 } as UserRecord, token: 'other' }

  // Everything a logged-in phone stores. The cases spread it and change one thing, or expect it
  // back untouched.
  const held = { shequmessage: picked, user: sunli, token: 'live', yinsiCommit: true, userList: [other] }
  /** An SMS code was asked for, so many minutes ago. */
  const waiting = (minutes: number) => ({ token: 'live', server: server.url, time: Date.now() - minutes * 60_000 })
  const elsewhere = { ...waiting(1), server: 'https://elsewhere.example' }
  const home = '/pages/index/homeLayout'
  const entry = '/pages/login/temporary'

  vi.spyOn(console, 'error').mockImplementation(() => {})
  installInterceptors()
  createApp(App).mount(document.body.appendChild(document.createElement('div')))

  // The page's text is searched for `says`, so a notice left by one case could satisfy the next.
  beforeEach(() => {
    storage.clear()
    notice.text = ''
  })

  interface Case {
    what: string
    before: Partial<typeof held> & { codeToken?: ReturnType<typeof waiting> }
    /** Statuses of GET /public/onlineState (0: no answer) and the user that GET /user gives (null: it knows nobody). */
    online?: number
    /**
     * Left out and null differ: null makes the server answer 402, which ends the session.
     */
    user?: UserRecord | null
    page: string
    says: string
    after: object
  }

  // The token shows what happened: 'live' was kept, 'new' was fetched. A code counts for 5 minutes
  // on its own server, so after 4 its token stays and after 6 it goes; a clock set back by an hour
  // gives -60, whose absolute value is too old as well. Statuses below 500 end a session, but a
  // failure without a status counts as 500 and leaves everything as it was, so that a dead line
  // logs nobody out. The user list outlives an ended session.
  test.each<Case>([
    {
      what: 'nothing on the phone', before: {},
      page: entry, says: '获取验证码', after: { shequmessage: first, token: 'new', user: undefined, userList: undefined },
    }, {
      what: 'a session that stands, in a community from the picker', before: held, online: 200, user: sunli,
      page: home, says: '首页', after: { shequmessage: picked, token: 'live', user: sunli, userList: [other, remembered] },
    }, {
      what: 'a session that stands, of a user already remembered', before: { ...held, userList: [{ ...remembered, token: 'old' }, other] },
      online: 200, user: sunli,
      page: home, says: '首页', after: { userList: [remembered, other] },
    }, {
      what: 'a session that stands, in a built-in community that has changed since',
      before: { ...held, shequmessage: { ...first, prefix: '/earlier' } }, online: 200, user: sunli,
      page: home, says: '首页', after: { shequmessage: first, token: 'live' },
    }, {
      what: 'a login whose last answer got lost',
      before: { shequmessage: picked, token: 'live', yinsiCommit: true, codeToken: waiting(1) }, online: 200, user: sunli,
      page: home, says: '首页', after: { shequmessage: picked, token: 'live', user: sunli, userList: [remembered], codeToken: undefined },
    }, {
      what: 'a token that never logged in', before: { shequmessage: picked, token: 'live', userList: [other] }, online: 402,
      page: entry, says: '获取验证码', after: { shequmessage: first, token: 'new', userList: [other] },
    }, {
      what: 'an SMS code that is still waited for', before: { shequmessage: picked, token: 'live', codeToken: waiting(4) }, online: 401,
      page: entry, says: '获取验证码', after: { shequmessage: first, token: 'live' },
    }, {
      what: 'an SMS code that was waited for', before: { shequmessage: picked, token: 'live', codeToken: waiting(6) }, online: 401,
      page: entry, says: '获取验证码', after: { shequmessage: first, token: 'new' },
    }, {
      what: 'an SMS code, and a clock that was set back', before: { shequmessage: picked, token: 'live', codeToken: waiting(-60) },
      online: 401, page: entry, says: '获取验证码', after: { shequmessage: first, token: 'new' },
    }, {
      what: 'an SMS code of another server', before: { codeToken: elsewhere },
      page: entry, says: '获取验证码', after: { shequmessage: first, token: 'new', codeToken: elsewhere },
    }, {
      what: 'a session that the server has ended', before: held, online: 401,
      page: entry, says: '获取验证码', after: { shequmessage: first, token: 'new', userList: [other] },
    }, {
      what: 'a session that the server has ended, in its own way', before: held, online: 402,
      page: entry, says: '获取验证码', after: { shequmessage: first, token: 'new', userList: [other], yinsiCommit: true },
    }, {
      what: 'a session that the server has ended between two questions', before: held, online: 200, user: null,
      page: entry, says: '获取验证码', after: { shequmessage: first, token: 'new', userList: [other], yinsiCommit: true },
    }, {
      what: 'a server that can\'t be reached', before: held, online: 0,
      page: entry, says: '网络连接失败', after: held,
    }, {
      what: 'a connection that breaks before the server tells who it is', before: held, online: 200,
      page: entry, says: '网络连接失败', after: held,
    }, {
      what: 'a session without consent', before: { ...held, yinsiCommit: false, userList: [remembered] }, online: 200, user: sunli,
      page: entry, says: '用户协议和隐私条款', after: { shequmessage: first, token: 'new', userList: [remembered] },
    }, {
      what: 'a user whose role may not log in', before: held, online: 200, user: visitor,
      page: entry, says: '您没有登录权限!', after: { shequmessage: first, token: 'new', user: undefined, userList: [other] },
    },
  ])('$what', async ({ before, online, user, page, says, after }) => {
    // Any token but 'live' is told 401, so a start that asked with the wrong one would not pass
    // for a standing session. With no status, or 0, the online question gets no reply.
    server.reply = ({ path, headers }) => {
      if (path === '/api/public/token') return { body: 'new' }
      if (path === '/api/public/onlineState') return online ? { status: headers.token === 'live' ? online : 401 } : undefined
      return online === 200 && user !== null ? { body: user } : { status: 402 }
    }
    for (const [key, value] of Object.entries(before)) storage.set(key as 'user', value as UserRecord)
    // A token is stored along with the server it came from.
    if (before.token) storage.set('tokenServer', server.url)

    await relaunch(entry)
    // The start takes several requests and page changes, so text and storage are tried again until
    // both fit. Only the keys named in `after` are compared, and undefined there means that
    // nothing may be stored.
    await vi.waitFor(() => {
      expect(document.body.textContent).toContain(says)
      const now = Object.fromEntries(Object.keys(after).map(key => [key, storage.get(key as 'user')]))
      expect(now).toEqual(after)
    }, 15_000)
    expect(topPage.value!.route.path).toBe(page)
  })
})

// A code left behind would let `prepareToken` take up its token again for up to five minutes,
// after the session it belonged to is over.
test.each([
  ['a logout, and a switch of account', leaveAccount], ['the end of a session', endSession],
])('nothing is left of an SMS code after %s', (_, leave) => {
  storage.set('codeToken', { token: 'live', server: '', time: Date.now() })
  leave()
  expect(storage.get('codeToken')).toBeUndefined()
})

test('the communities of a city, and one that was stored before the list changed', () => {
  // The layout is derived from the id, so 'west' has 'west-layout'; the communities carry
  // 'outdated', which must never come out.
  const district = (id: string, familyId: string, name = id) => ({ id, familyId, name, version: `${id}-layout` })
  const community = (name: string, familyId: string) => ({ name, familyId, version: 'outdated' }) as CommunityRecord
  // Birchley市 lies between two districts of the city it belongs to on the map, and its community
  // shares the name 一 with one in 'east'.
  const config: CommunityConfig = {
    shi: [{ id: 'a', name: 'Amberton市' }, { id: 'c', name: 'Cobbwell市' }],
    qu: [district('east', 'a'), district('birchley', 'a', 'Birchley市'), district('west', 'a'), district('north', 'c')],
    shequ: [community('一', 'east'), community('二', 'west'), community('三', 'west'), community('一', 'birchley')],
    minyi: [],
  }
  const namesIn = (city: string) =>
    cityNamed(city, config)?.children.map(({ text, children }) => [text, ...children.map(one => one.text)])
  // Birchley市 is missing from the city around it and stands as the only district of its own. A
  // district without communities is still listed.
  expect(namesIn('Amberton市')).toEqual([['east', '一'], ['west', '二', '三']])
  expect(namesIn('Birchley市')).toEqual([['Birchley市', '一']])
  expect(namesIn('Cobbwell市')).toEqual([['north']])
  expect(namesIn('')).toBeUndefined()

  const amberton = cityNamed('Amberton市', config)!
  // The stored positions point at 一 in 'east'. The search goes by district and name instead:
  // without Birchley市, 'west' is district 1, and 三 is its community 1, hence [0, 1, 1].
  const stored = { ...community('三', 'west'), index: [0, 0, 0] } as CommunityRecord
  expect(communityToday(amberton, stored)).toMatchObject({ name: '三', version: 'west-layout', index: [0, 1, 1] })
  // The name alone would match 一 in 'east', but the district differs.
  expect(communityToday(amberton, community('一', 'birchley'))).toBeUndefined()
})
