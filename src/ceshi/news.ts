import { pageOf, rowsOf } from '@/api/answers'
import { basicsUrl, getCMSToken } from '@/api/community'
import { path } from '@/api/path'
import type { Id, ListPage } from '@/api/records'
import { request } from '@/cms/request'
import type { HttpAnswer } from '@/platform/http'
import { storage } from '@/platform/storage'
import { store } from '@/store'
import { GetCurrentSheqv } from '@/units/tree'

/** The channels that screens look for. The last two are the street office's. */
export type CmsChannelKey =
  | 'shouyehuandeng' // home carousel
  | 'sheqvxinwen' // community news
  | 'tongzhigonggao' // notices
  | 'zhengcexuanchuan' // policy publicity
  | 'jiedaoxinwen' // street news
  | 'jiedaogonggao' // street notices

export interface CmsChannel {
  id: Id
  indexName: CmsChannelKey | (string & {})
}

export interface CmsContent {
  id: Id
  title: string
  imagePath: string[]
  addDate: string
  hits?: number
  channelName: string
  /** The address of an outside page, when the article is one. */
  linkUrl?: string
}

export interface CmsContentDetail extends CmsContent {
  /** HTML. */
  content: string
  videoFilePath?: string[]
}

/** An answer of any status. `bodyOf` reads it. */
interface CmsAnswer<T> extends HttpAnswer<T> {
  isExpected: boolean
}

/** What was asked for. Rejects with the answer when it brought something else, such as an error. */
export async function bodyOf<T>(asked: Promise<CmsAnswer<T>>): Promise<T> {
  const answer = await asked
  if (!answer.isExpected) throw answer
  return answer.data
}

/** The street office's CMS, known by its address, has a token of its own. */
const hasOwnToken = (base: string) => base.includes('cms')
const TOKEN_REFUSED = [401, 402, 403]

/** A token goes only to the server that issued it. */
function tokenFor(base: string) {
  if (hasOwnToken(base)) return storage.get('cmstokenServer') === base ? storage.get('cmstoken') : ''
  return `${base}/`.startsWith(`${basicsUrl()}/`) ? store.getToken() : ''
}

/** @param read gives what the answer tells, and throws where that is nothing of the kind */
async function ask<T>(where: string, ofStreet: boolean, read: (body: T) => T): Promise<CmsAnswer<T>> {
  const base = (ofStreet ? GetCurrentSheqv()?.jdbcmsUrl : basicsUrl()) ?? ''
  const url = `api${GetCurrentSheqv()?.cmsPrefix || '/cms'}/public${where}`
  const needsStreetToken = ofStreet && hasOwnToken(base)
  if (needsStreetToken && !tokenFor(base)) await getCMSToken() // the home's may have been lost
  const answer = await request<T>({ url, header: { Token: tokenFor(base) ?? '' } }, base)
  if (needsStreetToken && TOKEN_REFUSED.includes(answer.statusCode)) storage.remove('cmstoken') // a retry asks for a new one
  try {
    return { ...answer, data: read(answer.data), isExpected: answer.statusCode === 200 }
  } catch {
    return { ...answer, isExpected: false }
  }
}

export const getChannel = (ofStreet = false) => ask<CmsChannel[]>('/channel', ofStreet, rowsOf)

export const getContentList = (channelId: Id, page: number, ofStreet = false, size = 10) =>
  ask<ListPage<CmsContent>>(path`/content/${channelId}?Page=${page}&PageSize=${size}`, ofStreet, body =>
    pageOf(body, { Page: page, PageSize: size }))

/** All that is pinned to the top of a channel. */
export const getAllContentList = (channelId: Id, ofStreet = false) =>
  ask<ListPage<CmsContent>>(path`/content/${channelId}?Page=1&PageSize=100000000&IsTop=true`, ofStreet, body => pageOf(body))

export const getContent = (id: Id, ofStreet = false) =>
  ask<CmsContentDetail>(path`/content/detail?id=${id}`, ofStreet, body => {
    if (body.id == null && typeof body.content !== 'string') throw new Error('no article')
    return body
  })
