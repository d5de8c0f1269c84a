import { GetCurrentSheqv } from '@/units/tree'
import { http, NO_CONNECTION, type HttpAnswer, type HttpFailure } from '@/platform/http'
import { toast, withProgress } from '@/platform/toast'
import { pageOf, rowsOf, withFigures } from './answers'
import { noteTime } from './clock'
import type { ListPage } from './records'

export type Form = Record<string, string | number | boolean | null | undefined>
/** Form field → paths of the photos or documents it carries. */
export type UploadFiles = Record<string, string[]>

type Method = 'GET' | 'POST' | 'PUT' | 'DELETE' | 'PATCH'

/** Where a call differs from what its method suggests. */
export interface Manner {
  /** True: changes something on the server, although it is a GET. False: only reads, although it is a POST. */
  isWrite?: boolean
  /** Asked on the off chance: a refusal ends no session. */
  isTrial?: boolean
  /** The caller alone says what went wrong: it may matter to nobody any more. */
  isQuiet?: boolean
}

export interface RequestOptions extends Manner {
  /** The path as the caller gave it, for example "/public/token". */
  apiUrl: string
  /** The full address; set by the request interceptor. */
  url: string
  method: Method
  header: Record<string, string>
  data?: object
}

export type Outcome = HttpAnswer | HttpFailure

const noCommunity: HttpFailure = { errMsg: '请先选择社区！' }

const isAnswer = (outcome: Outcome): outcome is HttpAnswer => 'statusCode' in outcome
const isSuccess = (outcome: Outcome): outcome is HttpAnswer => isAnswer(outcome) && outcome.statusCode === 200

function messageOf(outcome: Outcome) {
  if (!isAnswer(outcome)) return outcome.isUnsure ? undefined : outcome.errMsg // only the caller knows what follows from a doubt
  const body = outcome.data as { message?: string } | null
  return typeof body === 'object' ? body?.message : undefined
}

const startsWithTag = (text: string) => /^\s*<[!?a-z]/i.test(text)
/** The answer to an upload is JSON that is still a text, and may quote tags. */
const hasPageTags = (text: string) => !/^\s*[{["]/.test(text) && /<(html|body|meta|script|br)\b/i.test(text)

/**
 * The login page of a Wi-Fi, or a firewall's notice, comes with status 200 too. It is known by its text: some servers
 * call every plain answer HTML.
 */
const isWebPage = ({ statusCode, data }: HttpAnswer) =>
  statusCode === 200 && typeof data === 'string' && (startsWithTag(data) || hasPageTags(data))

const settled = <Answer extends HttpAnswer>(asked: Promise<Answer>): Promise<Answer | HttpFailure> => asked.then(
  answer => isWebPage(answer) ? { errMsg: NO_CONNECTION } : answer,
  (failure: HttpFailure) => failure,
)

/**
 * The one way to a community's server. Resolves with the answer's body when the status is 200 and rejects with the
 * whole answer (or failure) otherwise. Without a current community nothing is sent.
 */
const RequestClient = {
  /** Where an address is completed and a failure is dealt with; see `interceptors`. */
  interceptor: {
    request: (options: RequestOptions) => options,
    response: (() => {}) as (outcome: Outcome, options: RequestOptions) => void,
  },

  async request<T>(path: string, method: Method, data?: object, manner?: Manner): Promise<T> {
    if (!GetCurrentSheqv()) throw noCommunity
    const isPatch = method === 'PATCH'
    const options = RequestClient.interceptor.request({
      apiUrl: path,
      url: path,
      method: isPatch ? 'POST' : method,
      header: isPatch ? { 'method-polyfill': 'PATCH' } : {},
      data,
      ...manner,
    })
    const outcome = await settled(http.send<T>(options))
    if (isAnswer(outcome)) noteTime(outcome.header)
    if (isSuccess(outcome)) return withFigures(outcome.data as T)
    RequestClient.interceptor.response(outcome, options)
    const message = messageOf(outcome)
    if (method !== 'GET' && !manner?.isQuiet && message) toast(message, 3000)
    throw outcome
  },

  get: <T = unknown>(path: string, data?: object, manner?: Manner) => RequestClient.request<T>(path, 'GET', data, manner),
  getList: async <Row>(path: string, data?: object) => rowsOf(await RequestClient.get<Row[] | null>(path, data)),
  getPage: async <Row>(path: string, data?: object) =>
    pageOf(await RequestClient.get<Partial<ListPage<Row>> | Row[] | null>(path, data), data),
  post: <T = unknown>(path: string, data?: object, manner?: Manner) => RequestClient.request<T>(path, 'POST', data, manner),
  put: <T = unknown>(path: string, data?: object) => RequestClient.request<T>(path, 'PUT', data),
  del: <T = unknown>(path: string, data?: object) => RequestClient.request<T>(path, 'DELETE', data),
  patch: <T = unknown>(path: string, data?: object) => RequestClient.request<T>(path, 'PATCH', data),

  /**
   * Sends a form with files. One file goes as the part named after its field, several as field0, field1, …
   *
   * @param formdataArr fields of the form that hold JSON arrays, separated by commas
   * @param unifileArr file fields that carry more than one file
   * @returns the answer as text
   */
  async upload(
    path: string, files: UploadFiles, formData: Form = {}, isPatch = false,
    formdataArr: string | null = null, unifileArr: string | null = null,
  ): Promise<string> {
    if (!GetCurrentSheqv()) throw noCommunity
    const { url, header } = RequestClient.interceptor.request({ apiUrl: path, url: path, method: 'POST', header: {} })
    if (isPatch) header['method-polyfill'] = 'PATCH'
    if (formdataArr) header['formdata-arr'] = formdataArr
    if (unifileArr) header['unifile-arr'] = unifileArr
    const parts = Object.entries(files).flatMap(([field, paths]) =>
      paths.map((one, i): [string, string] => [paths.length > 1 ? field + i : field, one]))

    const outcome = await settled(withProgress(onSent => http.upload({ url, header, form: formData, files: parts, onSent })))
    if (isSuccess(outcome)) return outcome.data as string
    const message = uploadMessage(outcome)
    if (message) toast(message, 3000)
    throw outcome
  },
}

/** Upload answers arrive as text; an error page is no message. */
function uploadMessage(outcome: Outcome) {
  if (!isAnswer(outcome)) return undefined
  try {
    return (JSON.parse(outcome.data as string) as { message?: string } | null)?.message
  } catch {
    return undefined
  }
}

export default RequestClient
export const { get, getList, getPage, post, put, del, patch, upload } = RequestClient
