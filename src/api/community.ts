import { http } from '@/platform/http'
import { storage } from '@/platform/storage'
import { beginWaiting, hideLoading, toast } from '@/platform/toast'
import { filesServer, isTestBuild } from '@/settings'
import { store } from '@/store'
import { GetCurrentSheqv } from '@/units/tree'
import { getToken } from './session'

/** A community ("shequ"): where its server is, and which layout its staff sees. */
export interface CommunityRecord {
  name: string
  /** The district it lies in. */
  familyId: string
  /** The edition key, see `units/edition`. */
  version: string
  /** Scheme, host and port of its REST server. */
  baseUrl: string
  /** Stands before most paths of its API. */
  prefix: string
  /** Path parts of the addresses of uploaded pictures, and of those in articles. */
  imagePrefix?: string
  cmsImagePrefix?: string
  /**
   * The street office's CMS ("jdb"). With "cms" in its address it gets a token that it gives out itself; without, the
   * session's, if it lies under `baseUrl`, else none.
   */
  jdbcmsUrl: string
  /** Stands before the paths of both CMS; "/cms" unless given. */
  cmsPrefix?: string
  tel: string
  address: string
  /** In place of `prefix`, for the secretary's review ("huiji") and for emergency control; without them there is none. */
  huijiPrefix?: string
  emergencyPrefix?: string
  /** These three come with the record, and the app reads none. */
  contentUrl?: string
  compatibleVersion?: string
  versionType?: string
  /** Positions of city, district and community in the picker; only in a community chosen there. */
  index?: [number, number, number]
}

/** All cities ("shi"), districts ("qu") and communities ("shequ") that the app can work in. */
export interface CommunityConfig {
  shi: { id: string; name: string }[]
  qu: { id: string; name: string; familyId: string; version: string }[]
  shequ: CommunityRecord[]
  /** The servers that use the newer opinion form ("minyi"). */
  minyi: string[]
}

/** The server that the current community's requests go to. */
export const basicsUrl = () => GetCurrentSheqv()?.baseUrl ?? ''
export const publicBaseUrl = () => `${basicsUrl()}/api`

/** All that can be chosen, asked anew each time. */
export const askCommunities = () => http.send<CommunityConfig | null>({
  url: `${filesServer}/${isTestBuild ? 'shequdev' : 'shequ'}.json`,
  header: { 'content-type': 'application/json', 'cache-control': 'no-cache' },
})

/** Fetches and keeps all that can be chosen. Never rejects. */
export async function GetSheqvConfig(
  { isQuiet = false } = {},
): Promise<[ok: true, config: CommunityConfig] | [ok: false, failure: unknown]> {
  const isWaiting = isQuiet ? () => false : beginWaiting()
  try {
    const answer = await askCommunities()
    if (answer.statusCode !== 200 || !answer.data?.shequ) {
      if (isWaiting()) toast('未获取到社区信息，请尝试重新打开应用', 3000)
      return [false, answer]
    }
    if (storage.set('shequconfig', answer.data)) return [true, answer.data]
    if (isWaiting()) toast('缓存设置失败, 请尝试重新打开应用!', 3000)
    return [false, answer]
  } catch (failure) {
    if (isWaiting()) hideLoading()
    return [false, failure]
  }
}

/** Puts one photo into the community's general store; resolves with its path there. */
export async function uploadFile(filePath: string, type = '1', onSent?: (share: number) => void): Promise<string> {
  const { statusCode, data } = await http.upload({
    url: `${publicBaseUrl()}/fileUpload`,
    header: { Token: store.getToken() },
    form: { type },
    files: [['image', filePath]],
    onSent,
  })
  let paths: unknown
  try {
    paths = JSON.parse(data)
  } catch {
    throw new Error('解析响应失败')
  }
  if (statusCode >= 400 || !Array.isArray(paths) || !paths[0]) throw new Error('无效的响应格式')
  return paths[0]
}

/** Anything else, such as a login page of the local network, would make every later request fail. */
const isToken = (body: unknown): body is string => typeof body === 'string' && /^[!-~]+$/.test(body)

/**
 * Asks the current server for a session token: it gives the same one back while that is logged in, else a new anonymous
 * one. Rejects when the community has changed meanwhile; a token that was taken over meanwhile stays.
 */
export async function setToken() {
  const server = basicsUrl()
  const sent = store.getToken()
  const token = await getToken()
  if (server !== basicsUrl()) throw new Error('a token of another server')
  if (!isToken(token)) throw new Error('no token')
  if (sent === store.getToken()) store.set_token(token)
}

/** Fetches the token for the street office's CMS; when none comes, the old one stays. */
export async function getCMSToken() {
  const server = GetCurrentSheqv()?.jdbcmsUrl
  if (!server) return
  const answer = await http.send({ url: `${server}/api/public/token` }).catch(() => undefined)
  if (answer?.statusCode !== 200 || !isToken(answer.data) || server !== GetCurrentSheqv()?.jdbcmsUrl) return
  storage.set('cmstoken', answer.data)
  storage.set('cmstokenServer', server)
}
