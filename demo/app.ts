import { Hono } from 'hono'
import { getCookie } from 'hono/cookie'
import { cors } from 'hono/cors'
import { randomUUID } from 'node:crypto'
import { abnormal } from './abnormal'
import { appraisal } from './appraisal'
import { articlesOf } from './articles'
import { callFor } from './callFor'
import { collection, fileUpload } from './collection'
import { files } from './config'
import { emergency } from './emergency'
import { refuse, type Env } from './frame'
import { household } from './household'
import { keyPersons } from './keyPersons'
import { logs } from './logs'
import { map } from './map'
import { meetings } from './meetings'
import { members } from './members'
import { memberTasks } from './memberTasks'
import { opinions } from './opinions'
import { organisation } from './organisation'
import { pictures } from './pictures'
import { publicQrCodes } from './qrCodes'
import { rankings } from './rankings'
import { registers } from './registers'
import { reports } from './reports'
import { loggedIn } from './roles'
import { screening } from './screening'
import { entrance, user } from './session'
import { snapshots } from './snapshots'
import { statistics } from './statistics'
import { taskAdministration } from './taskAdministration'
import { tasks } from './tasks'
import { createWorld, type World } from './world'

/**
 * Data lives in memory. A browser with the cookie `world` has one of its own, so that tests run side by side, each on
 * a fresh seed.
 */
const worlds = new Map<string, World>()

export function worldNamed(name: string) {
  const world = worlds.get(name) ?? createWorld()
  worlds.set(name, world)
  return world
}

/** `/api/{prefix}/…`: the records of one community, for those who work in its district. */
const community = new Hono<Env>()
  .use(async (c, next) => {
    const place = c.var.world.places.get(`/${c.req.param('prefix')}`)
    if (!place) throw refuse('没有这个社区!', 404)
    c.set('place', place)
    await next()
  })
  // what everybody may call goes here, under '/public'
  .route('/public', publicQrCodes)
  .use(loggedIn)
  .use(async (c, next) => {
    if (c.var.user.district !== c.var.place.community.familyId) throw refuse('您的账号不属于当前社区!', 403)
    await next()
  })
  .route('/', household)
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

const app = new Hono<Env>()
  .use(cors({
    origin: '*',
    allowHeaders: ['Token', 'method-polyfill', 'formdata-arr', 'unifile-arr', 'content-type', 'cache-control'],
    exposeHeaders: ['Date'],
  }))
  .use(async (c, next) => {
    const world = worldNamed(getCookie(c, 'world') ?? '')
    c.set('world', world)
    c.set('session', world.sessions.get(c.req.header('Token') ?? '') ?? {})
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
  .get('/jdbcms/api/public/token', c => c.text(`j-${randomUUID()}`))
  .route('/jdbcms/api/cms/public', articlesOf('street'))
  .route('/jdbcms/image', pictures)

/** Some networks let no PATCH through: it travels as a POST that says so. */
const withTrueMethod = (request: Request) =>
  request.headers.get('method-polyfill') === 'PATCH' ? new Request(request, { method: 'PATCH' }) : request

export const answer = (request: Request) => app.fetch(withTrueMethod(request))

const demoPaths = /^\/((api|image|map|jiedao|jdbcms)|(shequ|shequdev|appUpdateConfig)\.json|(agreement|shequ|codes)\.html)([/?]|$)/

export const isDemoPath = (url: string) => demoPaths.test(url)
