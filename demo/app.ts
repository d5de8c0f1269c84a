/*
 * Puts the demo server together from its features. A request enters through `answer`, which
 * restores its true method, then passes CORS and the size limit, and is given its world and
 * session before a feature's router sees it. Requests for a community go through a second chain,
 * which finds the place by its prefix and then checks login, role and district. Hono runs handlers
 * in the order they are registered, so the order of the `use` and `route` calls decides who may
 * reach what.
 */
import { Hono } from 'hono'
import { bodyLimit } from 'hono/body-limit'
import { getCookie } from 'hono/cookie'
import { cors } from 'hono/cors'
import { appraisal } from './features/appraisal/appraisal'
import { articlesOf, streetOffice } from './features/articles/articles'
import { collection, fileUpload } from './features/collection/collection'
import { map } from './features/collection/map'
import { emergency } from './features/emergency/emergency'
import { households } from './features/households/households'
import { abnormal } from './features/keyPersons/abnormal'
import { keyPersons } from './features/keyPersons/keyPersons'
import { logs } from './features/logs/logs'
import { callFor } from './features/meetings/callFor'
import { meetings } from './features/meetings/meetings'
import { members } from './features/members/members'
import { opinions } from './features/opinions/opinions'
import { organisation } from './features/organisation/organisation'
import { publicQrCodes } from './features/registers/qrCodes'
import { registers } from './features/registers/registers'
import { screening } from './features/screening/screening'
import { entrance, user } from './features/session/session'
import { snapshots } from './features/snapshots/snapshots'
import { rankings } from './features/statistics/rankings'
import { reports } from './features/statistics/reports'
import { statistics } from './features/statistics/statistics'
import { memberTasks } from './features/tasks/memberTasks'
import { taskAdministration } from './features/tasks/taskAdministration'
import { tasks } from './features/tasks/tasks'
import { files } from './files/config'
import { pictures } from './files/pictures'
import { beginCycles } from './records/work'
import { refuse, type Env } from './server/frame'
import { loggedIn, staffOnly } from './server/roles'
import { createWorld, newSession, type World } from './world'

/**
 * Data lives in memory. A browser with the cookie `world` has one of its own, so that tests run side by side, each on
 * a fresh seed.
 */
const worlds = new Map<string, World>()

/**
 * Creates a world on first use and hands out the same one from then on, so changes made by one
 * request are there for the next.
 */
export function worldNamed(name: string) {
  const world = worlds.get(name) ?? createWorld()
  worlds.set(name, world)
  return world
}

/** `/api/{prefix}/…`: the records of one community, for those who work in its district. */
const community = new Hono<Env>()
  .use(async (c, next) => {
    // The keys of `places` carry a leading slash: a request to `/api/abc/…` looks for `/abc`.
    const place = c.var.world.places.get(`/${c.req.param('prefix')}`)
    if (!place) throw refuse('没有这个社区!', 404)
    // Runs on every request to a community, public ones included, before a handler reads the
    // records.
    beginCycles(place)
    c.set('place', place)
    await next()
  })
  // what everybody may call goes here, under '/public'
  .route('/public', publicQrCodes)
  .use(loggedIn, staffOnly)
  .use(async (c, next) => {
    // Reads `user`, so it has to stay behind `loggedIn`. Being staff isn't enough: the account's
    // district must be that of the community in the path.
    if (c.var.user.district !== c.var.place.community.familyId) throw refuse('您的账号不属于当前社区!', 403)
    await next()
  })
  .route('/', households)
  .route('/', keyPersons)
  .route('/abnormalhouseholdinfo', abnormal)
  .route('/emergency', emergency)
  .route('/', registers)
  .route('/', organisation)
  .route('/statistics', statistics)
  .route('/', rankings)
  .route('/', reports)
  .route('/', members)
  .route('/', screening)
  .route('/', appraisal)
  .route('/', logs)
  .route('/', tasks)
  .route('/', taskAdministration)
  .route('/', callFor)
  .route('/', meetings)
  .route('/', opinions)
  .route('/taskcenter', memberTasks)
  .route('/takepictures', snapshots)

/**
 * The fixed paths below `/api` are registered before `/api/:prefix`, whose pattern fits them too.
 * The other way round, `/api/user/…` would be taken for a community named `user` and end in a 404.
 */
const app = new Hono<Env>()
  .use(cors({
    origin: '*',
    allowHeaders: ['Token', 'method-polyfill', 'formdata-arr', 'unifile-arr', 'content-type', 'cache-control'],
    exposeHeaders: ['Date'],
  }))
  // Memory holds all that is sent. The app shrinks its photos far below this.
  .use(bodyLimit({ maxSize: 20 * 2 ** 20, onError: () => { throw refuse('图片过大,请重新选择!', 413) } }))
  .use(async (c, next) => {
    // Browsers without the cookie all share one world.
    const world = worldNamed(getCookie(c, 'world') ?? '')
    c.set('world', world)
    // A missing or unknown token gets a new session that isn't stored in the world here, so
    // handlers find a `session` in any case and needn't check for its absence.
    c.set('session', world.sessions.get(c.req.header('Token') ?? '') ?? newSession())
    await next()
  })
  .route('/', files)
  .route('/api/public', entrance)
  .route('/api/user', user)
  .route('/api/cms/public', articlesOf('community'))
  .route('/api/hecai', collection)
  .route('/api/fileUpload', fileUpload)
  .route('/api/:prefix', community)
  .route('/map', map)
  .route('/image', pictures)
  // the street office's content-management system ("jiedao", "jdb")
  .route('/jdbcms/api', streetOffice)
  .route('/jdbcms/image', pictures)

/** Some networks let no PATCH through: it travels as a POST that says so. */
const withTrueMethod = (request: Request) =>
  request.headers.get('method-polyfill') === 'PATCH' ? new Request(request, { method: 'PATCH' }) : request

/**
 * The method is changed before Hono sees the request, because routes are chosen by method. The
 * copy keeps address, headers and body.
 */
export const answer = (request: Request) => app.fetch(withTrueMethod(request))

/**
 * The last group demands that a name ends where it seems to: `/api/x` and `/codes.html?a=1` match,
 * `/apis` doesn't. It expects a path with its leading slash, not a full address.
 */
const demoPaths = /^\/((api|image|map|jiedao|jdbcms)|(shequ|shequdev|appUpdateConfig)\.json|(agreement|shequ|codes)\.html)([/?]|$)/

/**
 * Tells a server that also hands out the built files which requests belong to `answer`.
 */
export const isDemoPath = (url: string) => demoPaths.test(url)
