import { Hono } from 'hono'
import { z } from 'zod'
import { refuse, type Env } from '../../server/frame'
import { body, photos } from '../../server/input'
import { pageOf } from '../../server/paging'
import { allow, loggedIn, staffOnly } from '../../server/roles'
import { codeRows } from './codes'
import { relief } from './relief'
import { verification } from './verification'

/** `/api/hecai/…`: data collection. Its records belong to a collector, not to a community. */
export const collection = new Hono<Env>()
  .use(loggedIn, allow('GridMember'))
  .use(async (c, next) => {
    const named = c.req.query('UserId')
    if (named !== undefined && named !== String(c.var.user.id)) throw refuse('只能查看本人的任务!', 403)
    await next()
  })
  .get('/Code', c => c.json(pageOf(c, c.req.query('Status') === '1' ? codeRows : [])))
  .route('/', verification)
  .route('/', relief)

/** `/api/fileUpload`: a photo goes up by itself, and a record names its path later. */
export const fileUpload = new Hono<Env>().post('/', loggedIn, staffOnly, body(z.object({ image: photos })), c => {
  const { image } = c.req.valid('json')
  if (!image.length) throw refuse('请选择图片!')
  return c.json(image)
})
