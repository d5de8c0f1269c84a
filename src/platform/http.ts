import { fileAt } from './files'

export interface HttpAnswer<T = unknown> {
  statusCode: number
  data: T
}

/** No answer came at all. */
export interface HttpFailure {
  errMsg: string
  /** A write has left the phone: the server may have saved it. */
  isUnsure?: boolean
}

export const NO_CONNECTION = '网络连接失败，请重试！'
const TOO_LATE = '网络超时，请重试！'

const noAnswer = (errMsg: string, isUnsure?: boolean): HttpFailure => isUnsure ? { errMsg, isUnsure } : { errMsg }

/** For how many milliseconds nothing may move. An upload or an answer that keeps moving may take as long as it needs. */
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
  /** Hears how much has left, from 0 to 1. */
  onSent?: (share: number) => void
}

const isSent = ([, value]: [string, unknown]) => value !== undefined && value !== null

/** `?a=1&b=2`, or an empty text; a list gives its key once per element. */
function queryOf(data: object) {
  const pairs = Object.entries(data).filter(isSent).flatMap(([key, value]) =>
    [value].flat().map(one => [key, String(one)]))
  return pairs.length ? `?${new URLSearchParams(pairs)}` : ''
}

/** A text in JSON, also one that never ends. */
const QUOTED = /"[^"\\]*(?:\\.[^"\\]*)*("|\\?$)/g

/** JSON all the way, with a bracket still open. What somebody has typed, such as "[转街道]…", has other signs. */
function breaksOff(text: string) {
  if (!/^\s*[[{]/.test(text)) return false
  const frame = text.replace(QUOTED, '')
  return !/[^\s[\]{}:,\d.+\-Eaeflnrstu]/.test(frame) && frame.split(/[[{]/).length > frame.split(/[\]}]/).length
}

/** Answers are read as JSON first; whatever is not JSON stays text. Half of a good answer is none. */
function parsed(statusCode: number, text: string, isWrite: boolean): unknown {
  if (/^\d{16,}$/.test(text)) return text // more digits than a number can hold
  try {
    return JSON.parse(text)
  } catch {
    if (statusCode === 200 && breaksOff(text)) throw noAnswer(NO_CONNECTION, isWrite)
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

/** Aborts when nothing has moved for so many milliseconds. */
function watchSilence(timeout: number) {
  const silence = new AbortController()
  let timer: ReturnType<typeof setTimeout> | undefined
  const stop = () => clearTimeout(timer)
  const waitAnew = (longer = 0) => {
    stop()
    timer = setTimeout(() => silence.abort(), timeout + longer)
  }
  waitAnew()
  return { signal: silence.signal, waitAnew, stop }
}

interface Call extends RequestInit {
  headers: Record<string, string>
  timeout: number
  isWrite?: boolean
  onProgress?: OnProgress
}

/** The whole answer; a connection that breaks off halfway is a failure like any other. */
async function callOnce(url: string, { timeout, isWrite, onProgress, ...options }: Call) {
  // the browser would take the token along to whatever server is named
  const redirect = options.headers.Token ? 'error' : 'follow'
  const hasLine = globalThis.navigator?.onLine !== false
  const { signal, waitAnew, stop } = watchSilence(timeout)
  try {
    const response = await fetch(url, { ...options, redirect, signal, cache: 'no-store' })
    if (isWrite && GATEWAY_GAVE_UP.includes(response.status)) throw new Error('no answer')
    waitAnew()
    const data = await bodyOf(response, (written, expected) => {
      waitAnew()
      onProgress?.(written, expected)
    })
    return { statusCode: response.status, data, header: response.headers }
  } catch {
    throw noAnswer(signal.aborted ? TOO_LATE : NO_CONNECTION, isWrite && hasLine)
  } finally {
    stop()
  }
}

/**
 * The same for a heavy body: `fetch` can't tell whether it is still leaving, or has ever left. This way can't refuse a
 * redirect, but what another address answers counts for nothing.
 */
function post(url: string, header: Record<string, string>, body: FormData, onSent: HttpUpload['onSent']) {
  const { signal, waitAnew, stop } = watchSilence(TIMEOUT.write)
  return new Promise<HttpAnswer<string>>((resolve, reject) => {
    const request = new XMLHttpRequest()
    const startedAt = Date.now()
    let hasLeft = false
    const fail = () => reject(noAnswer(signal.aborted ? TOO_LATE : NO_CONNECTION, hasLeft))

    request.upload.addEventListener('progress', ({ loaded, total }) => {
      waitAnew()
      if (total) onSent?.(loaded / total)
    })
    request.upload.addEventListener('load', () => {
      hasLeft = true
      // Its end may still lie in the phone's own buffer, which empties unseen: the slower the line, the longer.
      waitAnew(Math.min(Date.now() - startedAt, 2 * TIMEOUT.write))
    })
    request.addEventListener('readystatechange', () => { // also with each piece of the answer
      waitAnew()
      if (request.status) hasLeft = true
    })
    request.addEventListener('load', () => {
      const isRedirected = request.responseURL !== new URL(url, location.href).href
      if (isRedirected || GATEWAY_GAVE_UP.includes(request.status)) fail()
      else resolve({ statusCode: request.status, data: request.responseText })
    })
    request.addEventListener('error', fail)
    request.addEventListener('abort', fail)
    signal.addEventListener('abort', () => request.abort())

    request.open('POST', url)
    for (const [name, value] of Object.entries(header)) request.setRequestHeader(name, value)
    request.send(body)
  }).finally(stop)
}

/** While the phone wakes it has no line yet. For so many milliseconds a read is tried again, after a pause. */
const WAKING = 6000
const PAUSE = 500
let wokenAt = -WAKING
globalThis.document?.addEventListener('visibilitychange', () => { wokenAt = performance.now() })

/** A write is never tried again: it may have arrived. */
async function call(url: string, options: Call) {
  for (;;) {
    try {
      return await callOnce(url, options)
    } catch (failure) {
      if (options.isWrite || performance.now() - wokenAt > WAKING) throw failure
    }
    await new Promise(resolve => setTimeout(resolve, PAUSE))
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
    return { ...answer, data: parsed(answer.statusCode, await answer.data.text(), isWrite) as T }
  },

  /** A multipart POST; its answer stays text. */
  async upload({ url, header = {}, form = {}, files, onSent }: HttpUpload): Promise<HttpAnswer<string>> {
    const body = new FormData()
    for (const [key, value] of Object.entries(form).filter(isSent)) body.append(key, String(value))
    for (const [name, path] of files) {
      const file = fileAt(path)! // one that is gone fails here, before anything is sent
      body.append(name, file, file.name)
    }
    const answer = await post(url, header, body, onSent)
    if (answer.statusCode === 200 && breaksOff(answer.data)) throw noAnswer(NO_CONNECTION, true)
    return answer
  },

  download: (url: string, header: Record<string, string> = {}, onProgress?: OnProgress) =>
    call(url, { headers: header, timeout: TIMEOUT.file, onProgress }),
}
