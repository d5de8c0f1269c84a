import { Hono } from 'hono'
import { randomUUID } from 'node:crypto'
import type { CmsChannel, CmsContent, CmsContentDetail } from '../../../src/ceshi/news'
import { refuse, type Env } from '../../server/frame'
import { mapPage, pageOf } from '../../server/paging'
import type { World } from '../../world'

/** What one content-management system (CMS) publishes, the newest first. */
export interface Cms {
  channels: CmsChannel[]
  articles: Article[]
}

export interface Article extends CmsContentDetail {
  id: number
  hits: number
  channelId: CmsChannel['id']
  isTop: boolean
}

/** `…/public/…` of one of the two systems: nobody needs to be logged in. */
export const articlesOf = (system: keyof World['cms']) => {
  /** In a list, an article has no body. An outside page of the seed lies on this server. */
  const rowOf = (url: string, { id, title, imagePath, addDate, hits, channelName, linkUrl }: Article): CmsContent =>
    ({ id, title, imagePath, addDate, hits, channelName, linkUrl: linkUrl && new URL(linkUrl, url).href })

  return new Hono<Env>()
    .get('/channel', c => c.json(c.var.world.cms[system].channels))

    .get('/content/detail', c => {
      const article = c.var.world.cms[system].articles.find(one => String(one.id) === c.req.query('id'))
      if (!article) throw refuse('该文章不存在或已下架!', 404)
      article.hits++
      const { content, videoFilePath } = article
      return c.json<CmsContentDetail>({ ...rowOf(c.req.url, article), content, videoFilePath })
    })

    .get('/content/:channelId', c => {
      const isWanted = (one: Article) =>
        String(one.channelId) === c.req.param('channelId') && (c.req.query('IsTop') !== 'true' || one.isTop)
      const page = pageOf(c, c.var.world.cms[system].articles.filter(isWanted))
      return c.json(mapPage(page, one => rowOf(c.req.url, one)))
    })
}

/** The street office's system gives a token to whoever asks, and articles only to those who bring one. */
export const streetOffice = new Hono<Env>()
  .get('/public/token', c => {
    const token = `j-${randomUUID()}`
    c.var.world.streetTokens.add(token)
    return c.text(token)
  })
  .use(async (c, next) => {
    if (!c.var.world.streetTokens.has(c.req.header('Token') ?? '')) throw refuse('访问已过期,请重试!', 401)
    await next()
  })
  .route('/cms/public', articlesOf('street'))
