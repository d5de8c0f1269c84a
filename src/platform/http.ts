import { fileAt } from './files'

export interface HttpAnswer<T = unknown> {
  statusCode: number
  data: T
  header: Headers
}

/** No answer came at all. */
export interface HttpFailure {
  errMsg: string
  /** A write has left the phone: the server may have saved it. */
  isUnsure?: boolean
}

export const NO_CONNECTION = '网络连接失败,请重试!'

/** For how many milliseconds nothing may arrive. An answer that keeps coming may take as long as it needs. */
export const TIMEOUT = { request: 5000, article: 15000, write: 60000, file: 60000 }

interface HttpRequest {
  url: string
  method?: string
  header?: Record<string, string>
  /** Query parameters of a GET, the JSON body of everything else. */
  data?: object
  /** Changes something on the server. Unless said, all but a GET does. */
  isWrite?: boolean
  timeout?: number
}

interface HttpUpload {
  url: string
  header?: Record<string, string>
  form?: object
  /** Part name and path of each photo or document. */
  files: [name: string, path: string][]
}

const isSent = ([, value]: [string, unknown]) => value !== undefined && value !== null

/** `?a=1&b=2`, or an empty text; a list gives its key once per element. */
function queryOf(data: object) {
  const pairs = Object.entries(data).filter(isSent).flatMap(([key, value]) =>
    [value].flat().map(one => [key, String(one)]))
  return pairs.length ? `?${new URLSearchParams(pairs)}` : ''
}

/** Answers are read as JSON first; whatever is not JSON stays text. */
function parsed(text: string): unknown {
  try {
    return JSON.parse(text)
  } catch {
    return text
  }
}

/** Bytes that have come, and those that will; 0 while nobody knows. */
export type OnProgress = (written: number, expected: number) => void

/** Reads a body piece by piece, and tells of each. */
async function bodyOf({ body, headers }: Response, onProgress: OnProgress) {
  const expected = Number(headers.get('content-length') ?? 0)
  const reader = body?.getReader()
  const pieces: Uint8Array<ArrayBuffer>[] = []
  let written = 0
  for (let piece = await reader?.read(); piece?.value; piece = await reader?.read()) {
    pieces.push(piece.value)
    onProgress(written += piece.value.length, expected)
  }
  return new Blob(pieces, { type: headers.get('content-type') ?? '' })
}

/** A gateway says that the server behind it has not answered. */
const GATEWAY_GAVE_UP = [502, 504]

interface Call extends RequestInit {
  timeout: number
  isWrite?: boolean
  onProgress?: OnProgress
}

/** The whole answer; a connection that breaks off halfway is a failure like any other. */
async function call(url: string, { timeout, isWrite, onProgress, ...options }: Call): Promise<HttpAnswer<Blob>> {
  const hasLine = globalThis.navigator?.onLine !== false
  const silence = new AbortController()
  let timer: ReturnType<typeof setTimeout> | undefined
  const waitAnew = () => {
    clearTimeout(timer)
    timer = setTimeout(() => silence.abort(), timeout)
  }

  try {
    waitAnew()
    const response = await fetch(url, { ...options, signal: silence.signal, cache: 'no-store' })
    if (isWrite && GATEWAY_GAVE_UP.includes(response.status)) throw new Error('no answer')
    waitAnew()
    const data = await bodyOf(response, (written, expected) => {
      waitAnew()
      onProgress?.(written, expected)
    })
    return { statusCode: response.status, data, header: response.headers }
  } catch {
    const errMsg = silence.signal.aborted ? '网络超时,请重试!' : NO_CONNECTION
    throw (isWrite && hasLine ? { errMsg, isUnsure: true } : { errMsg }) satisfies HttpFailure
  } finally {
    clearTimeout(timer)
  }
}

export const http = {
  /** Resolves with an answer of any status; rejects only when none came. */
  async send<T = unknown>({
    url, method = 'GET', header = {}, data = {}, isWrite = method !== 'GET',
    timeout = isWrite ? TIMEOUT.write : TIMEOUT.request,
  }: HttpRequest) {
    const answer = await (method === 'GET'
      ? call(url + queryOf(data), { headers: header, timeout, isWrite })
      : call(url, {
          method, headers: { 'content-type': 'application/json', ...header }, body: JSON.stringify(data), timeout, isWrite,
        }))
    return { ...answer, data: parsed(await answer.data.text()) } as HttpAnswer<T>
  },

  /** A multipart POST; its answer stays text. */
  async upload({ url, header = {}, form = {}, files }: HttpUpload): Promise<HttpAnswer<string>> {
    const body = new FormData()
    for (const [key, value] of Object.entries(form).filter(isSent)) body.append(key, String(value))
    for (const [name, path] of files) {
      const file = fileAt(path)
      if (!file) throw { errMsg: '文件已失效,请重新选择!' } satisfies HttpFailure
      body.append(name, file, file.name)
    }
    const answer = await call(url, { method: 'POST', headers: header, body, timeout: TIMEOUT.write, isWrite: true })
    return { ...answer, data: await answer.data.text() }
  },

  download: (url: string, header: Record<string, string> = {}, onProgress?: OnProgress) =>
    call(url, { headers: header, timeout: TIMEOUT.file, onProgress }),
}
