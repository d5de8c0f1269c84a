/*
 * Logs residents in through either a phone with a texted code or an account with a password and a
 * picture code, and lets new ones apply. The entrance routes keep all progress in the caller's
 * session: the expected picture text, the texted codes by phone, a phone proven but not yet tied
 * to one account, and finally the user id that means "logged in". A client therefore needs a token
 * first, then a code, then a login. The second router serves only a user who is already logged in,
 * who may read, edit or remove their own record.
 */
import { Hono } from 'hono'
import { randomInt, randomUUID } from 'node:crypto'
import { z } from 'zod'
import type { AccountChoice, LoginAnswer, UserRecord } from '../../../src/api/session'
import { refuse, type Env } from '../../server/frame'
import { body, filled, text } from '../../server/input'
import { loggedIn } from '../../server/roles'
import { newSession, type DemoUser, type Session, type World } from '../../world'

/** Every message in the demo brings this code. */
const SMS_CODE = '123456'
/** Wrong tries that end a code. */
const MAX_MISSES = 5

/**
 * Eleven digits in all: a 1, then 3 to 9, then nine more, so 13800000000 passes and 12800000000
 * does not.
 */
const mobile = z.string('请填写正确的手机号!').regex(/^1[3-9]\d{9}$/, '请填写正确的手机号!')
const registration = z.object({ phoneNumber: mobile, captcha: text, msgcaptcha: text, name: filled('请填写姓名!') })

/** One code, one login: right or wrong, a picture's text serves a single time. */
function checkCaptcha(session: Session, typed: string) {
  // The text is removed before it is compared, so a wrong answer costs it too and the client has
  // to fetch a new picture. Typed letters are raised to upper case because the stored text has no
  // lower case ones; a session without a picture is refused like a wrong answer.
  const expected = session.captcha
  delete session.captcha
  if (!expected || typed.toUpperCase() !== expected) throw refuse('图片验证码错误,请重新输入!')
}

/** Without letters and digits that look alike. */
const captchaText = () => Array.from({ length: 4 }, () => 'ACEFHJKMNPRTUVWXY3479'[randomInt(21)]).join('')

/**
 * Draws the text as an SVG with four random curves behind it. The rotate attribute takes one angle
 * for each character, from -18 to 18 degrees, as the upper bound of randomInt is exclusive.
 */
function captchaPicture(text: string) {
  const tilts = Array.from(text, () => randomInt(-18, 19)).join(' ')
  const lines = Array.from({ length: 4 }, () =>
    `<path d="M0 ${randomInt(44)} Q60 ${randomInt(44)} 120 ${randomInt(44)}" fill="none" stroke="#9fc3d6"/>`)
  const svg = '<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 120 44" width="120" height="44">'
    + `<rect width="120" height="44" fill="#eaf1ff"/>${lines.join('')}`
    + '<text x="14" y="31" font-family="monospace" font-size="26" font-weight="bold" letter-spacing="8" fill="#2b6f8e"'
    + ` rotate="${tilts}">${text}</text></svg>`
  // Encoding is needed because the colours contain #, which would otherwise end the data URL and
  // start a fragment.
  return `data:image/svg+xml,${encodeURIComponent(svg)}`
}

const choiceOf = ({ account, nickname, role }: DemoUser): AccountChoice =>
  ({ account, nickname, role: { tag: role.tag, name: role.name } })

/** What the app may know of a user: never the password. */
const recordOf = ({ id, nickname, account, phone, role }: DemoUser) =>
  ({ id, nickname, account, phone, role: role as UserRecord['role'] }) satisfies UserRecord

/** `/api/public/…`: open to everybody, since nobody is logged in yet. */
export const entrance = new Hono<Env>()
  .get('/token', c => {
    // A session that is logged in keeps its token; otherwise a new token with an empty session is
    // handed out.
    const { world, session } = c.var
    if (session.userId) return c.text(c.req.header('Token')!)
    const token = `t-${randomUUID()}`
    world.sessions.set(token, newSession())
    return c.text(token)
  })

  .get('/onlineState', c => c.json({}, c.var.session.userId ? 200 : 401))

  .get('/captch', c => {
    c.var.session.captcha = captchaText()
    return c.text(captchaPicture(c.var.session.captcha))
  })

  .post('/msgcaptcha', body(z.object({ PhoneNumbers: mobile })), c => {
    // Asking again replaces the entry for this phone, which also sets its count of misses back to
    // 0.
    c.var.session.smsCodes.set(c.req.valid('json').PhoneNumbers, { code: SMS_CODE, misses: 0 })
    return c.json({})
  })

  // Whatever follows changes the session, so there must be one: a token that this server has given out.
  .use(async (c, next) => {
    // Hono applies this only to routes registered after it, so the order of the chain matters: the
    // routes above work without a known token, and a new route that writes to the session belongs
    // below.
    if (!c.var.world.sessions.has(c.req.header('Token') ?? '')) throw refuse('页面已过期,请重新打开应用!', 402)
    await next()
  })

  .post('/phonelogin', body(z.object({ phoneNumber: mobile, msgcaptcha: text })), c => {
    const { world, session } = c.var
    const { phoneNumber, msgcaptcha } = c.req.valid('json')
    // The code is spent before the user is looked up, so even a refusal for an unregistered phone
    // requires a new code for the next try.
    takeSmsCode(session.smsCodes, phoneNumber, msgcaptcha)
    const [user, ...others] = world.users.filter(one => one.phone === phoneNumber)
    if (!user) {
      const isWaiting = world.registrations.some(({ phone }) => phone === phoneNumber)
      throw refuse(isWaiting ? '注册申请正在审核,请耐心等待!' : '该手机号尚未注册!')
    }
    // With several accounts on one phone nobody is logged in yet. The session remembers the proven
    // phone, and the client answers with its choice at /login/account.
    if (others.length) {
      session.verifiedPhone = phoneNumber
      return c.json<LoginAnswer>({ code: 50001, list: [user, ...others].map(choiceOf) })
    }
    logIn(session, user)
    return c.json<LoginAnswer>({ code: 200 })
  })

  .post('/login', body(z.object({ account: text, password: text, captcha: text })), c => {
    const { world, session } = c.var
    const { account, password, captcha } = c.req.valid('json')
    // This comes before the password, so each password tried uses up a picture.
    checkCaptcha(session, captcha)
    const user = world.users.find(one => one.account === account && one.password === password)
    if (!user) throw refuse('账号或密码错误!')
    logIn(session, user)
    return c.json<LoginAnswer>({ code: 200 })
  })

  .post('/login/account', body(z.object({ account: text })), c => {
    const { world, session } = c.var
    const { account } = c.req.valid('json')
    // The account must carry the phone proven in this session; knowing its name is not enough. The
    // check below for a missing phone keeps an undefined verifiedPhone from matching anything.
    const user = world.users.find(one => one.account === account && one.phone === session.verifiedPhone)
    if (!session.verifiedPhone || !user) throw refuse('请先验证该账号的手机号!')
    logIn(session, user)
    return c.json({})
  })

  .post('/register', body(registration), c => {
    const { world, session } = c.var
    const { phoneNumber, captcha, msgcaptcha, name } = c.req.valid('json')
    // The picture is checked first, so a wrong one neither uses up the texted code nor counts as a
    // miss for it.
    checkCaptcha(session, captcha)
    takeSmsCode(session.smsCodes, phoneNumber, msgcaptcha)
    if (world.users.some(user => user.phone === phoneNumber)) throw refuse('该手机号已注册!')
    // the role asked for is not noted: the community's staff decides
    world.registrations.push({ phone: phoneNumber, name })
    return c.json({})
  })

/** `/api/user/…`: the user that the token belongs to, and nobody else. */
export const user = new Hono<Env>()
  .use(loggedIn)
  .get('/', c => c.json(recordOf(c.var.user)))

  .put('/info/:id', body(z.object({ nickname: filled('请填写昵称!'), phone: mobile })), c => {
    if (c.req.param('id') !== String(c.var.user.id)) throw refuse('只能修改自己的信息!', 403)
    const { nickname, phone } = c.req.valid('json')
    // An unchanged phone skips the check, since isTaken would find the user's own record and
    // refuse a mere change of nickname.
    if (phone !== c.var.user.phone && isTaken(c.var.world, phone)) throw refuse('该手机号已被其他账号使用!')
    Object.assign(c.var.user, { nickname, phone }) // a role is given by the staff, not taken
    return c.json({})
  })

  .delete('/cancel', c => {
    const { world, user } = c.var
    // indexOf compares by identity, so this relies on c.var.user being the very object in
    // world.users, not a copy of it.
    world.users.splice(world.users.indexOf(user), 1)
    // The user may be logged in under several tokens; each of those sessions stays, but loses its
    // user.
    for (const session of world.sessions.values()) if (session.userId === user.id) delete session.userId
    return c.json({})
  })

/** Whoever has a phone can log in to all accounts with its number. */
const isTaken = ({ users, registrations }: World, phone: string) => [...users, ...registrations].some(one => one.phone === phone)

/**
 * Checks a typed code against the one sent to this phone and throws unless it is right. A right
 * code is removed at once, so it works a single time.
 */
function takeSmsCode(codes: Session['smsCodes'], phone: string, typed: string) {
  const sent = codes.get(phone)
  if (!sent) throw refuse('请先获取短信验证码!')
  const isRight = typed === sent.code
  // Misses are counted only for a wrong code, as || stops at a right one. The fifth wrong try
  // raises misses from 4 to 5 and removes the entry, so a sixth is told to request a code first.
  if (isRight || ++sent.misses === MAX_MISSES) codes.delete(phone)
  if (!isRight) throw refuse('短信验证码错误!')
}

/**
 * Dropping the proven phone makes the choice among accounts a single one: switching to another
 * account takes a new code.
 */
function logIn(session: Session, user: DemoUser) {
  delete session.verifiedPhone
  session.userId = user.id
}
