import { fileAt } from './files'

export interface HttpAnswer<T = unknown> {
  statusCode: number
  data: T
  header: Headers
}

/** No answer came at all. */
export interface HttpFailure {
  errMsg: string
}

export const TIMEOUT = { request: 5000, article: 15000, file: 60000 }

interface HttpRequest {
  url: string
  method?: string
  header?: Record<string, string>
  /** Query parameters of a GET, the JSON body of everything else. */
  data?: object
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

async function call(url: string, options: RequestInit, timeout: number): Promise<Response> {
  try {
    return await fetch(url, { ...options, signal: AbortSignal.timeout(timeout), cache: 'no-store' })
  } catch (error) {
    const late = error instanceof DOMException && error.name === 'TimeoutError'
    throw { errMsg: late ? '网络超时,请重试!' : '网络连接失败,请重试!' } satisfies HttpFailure
  }
}

/** The whole body; a connection that breaks off halfway is a failure like any other. */
async function bodyOf<T>(reading: Promise<T>): Promise<T> {
  try {
    return await reading
  } catch {
    throw { errMsg: '网络连接失败,请重试!' } satisfies HttpFailure
  }
}

/** Bytes that have come, and those that will; 0 while nobody knows. */
export type OnProgress = (written: number, expected: number) => void

/** The same answer, which tells how far its body has come while it is read. */
function telling({ body, headers }: Response, onProgress: OnProgress) {
  const expected = Number(headers.get('content-length') ?? 0)
  let written = 0
  return new Response(body?.pipeThrough(new TransformStream<Uint8Array<ArrayBuffer>, Uint8Array<ArrayBuffer>>({
    transform(chunk, rest) {
      onProgress(written += chunk.length, expected)
      rest.enqueue(chunk)
    },
  })))
}

export const http = {
  /** Resolves with an answer of any status; rejects only when none came. */
  async send<T = unknown>({ url, method = 'GET', header = {}, data, timeout = TIMEOUT.request }: HttpRequest) {
    const response = await (method === 'GET'
      ? call(url + queryOf(data ?? {}), { headers: header }, timeout)
      : call(url, {
          method,
          headers: { 'content-type': 'application/json', ...header },
          body: JSON.stringify(data ?? {}),
        }, timeout))
    const text = await bodyOf(response.text())
    return { statusCode: response.status, data: parsed(text), header: response.headers } as HttpAnswer<T>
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
    const response = await call(url, { method: 'POST', headers: header, body }, TIMEOUT.file)
    return { statusCode: response.status, data: await bodyOf(response.text()), header: response.headers }
  },

  async download(url: string, header: Record<string, string> = {}, onProgress?: OnProgress): Promise<HttpAnswer<Blob>> {
    const response = await call(url, { headers: header }, TIMEOUT.file)
    const told = onProgress ? telling(response, onProgress) : response
    return { statusCode: response.status, data: await bodyOf(told.blob()), header: response.headers }
  },
}
