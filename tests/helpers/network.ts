// What passes between phone and server, and what goes wrong there. A trouble lasts until `page.unroute(address)`.
import { once } from 'node:events'
import { createServer } from 'node:http'
import type { AddressInfo } from 'node:net'
import type { Request } from '@playwright/test'
import type { App } from '../app'

type Address = string | RegExp

interface Limit {
  /** Only so many requests are concerned. */
  times?: number
}

/** The addresses of all requests that match, from now on. */
export function watchRequests({ page }: App, address: RegExp) {
  const asked: string[] = []
  page.on('request', request => { if (address.test(request.url())) asked.push(request.url()) })
  return asked
}

/** The bodies of all writes to this address, from now on. */
export function watchWrites({ page }: App, address: RegExp) {
  const sent: Record<string, unknown>[] = []
  page.on('request', request => {
    if (request.method() !== 'GET' && address.test(request.url())) sent.push(request.postDataJSON() as Record<string, unknown>)
  })
  return sent
}

/** Answers in the server's place. */
export const answerWith = ({ page }: App, address: Address, json: unknown, limit?: Limit) =>
  page.route(address, route => route.fulfill({ json }), limit)

/** Changes every row in the server's answer to a list. */
export const changeRows = ({ page }: App, address: Address, changes: object, limit?: Limit) =>
  page.route(address, async route => {
    const answer = await (await route.fetch()).json() as { data: object[] }
    await route.fulfill({ json: { ...answer, data: answer.data.map(row => ({ ...row, ...changes })) } })
  }, limit)

/** The server fails, and doesn't say why. */
export const failRequests = ({ page }: App, address: Address, limit?: Limit) =>
  page.route(address, route => route.fulfill({ status: 500, json: {} }), limit)

/** Requests never reach the server. */
export const loseRequests = ({ page }: App, address: Address, limit?: Limit) => page.route(address, route => route.abort(), limit)

/** The server does what it was asked, and its answer never arrives. */
export const loseAnswers = ({ page }: App, address: Address) =>
  page.route(address, route => route.fetch().then(() => route.abort()))

/** One upload leaves whole, and then the line breaks. With `loseAnswers` the browser never sees it leave. */
export async function loseUploadsAnswer({ page }: App, address: Address) {
  const sink = createServer(request => request.resume().on('end', () => sink.close().closeAllConnections()))
  await once(sink.listen(0, '127.0.0.1').unref(), 'listening')
  const url = `http://127.0.0.1:${(sink.address() as AddressInfo).port}`
  await page.route(address, route => route.continue({ url }), { times: 1 })
}

/** Keeps back the answers from this address. */
export async function holdAnswers({ page }: App, address: Address, limit?: Limit) {
  let free = () => {}
  let arrive: (request: Request) => void = () => {}
  const freed = new Promise<void>(resolve => { free = resolve })
  const reached = new Promise<Request>(resolve => { arrive = resolve })
  await page.route(address, async route => {
    arrive(route.request())
    await freed
    await route.fallback()
  }, limit)

  return {
    /** Settles with the first request. */
    reached,
    /** Lets all answers go, and waits until the page has drawn the first. */
    async letGo() {
      free()
      await (await (await reached).response())?.finished()
      await page.evaluate(() => new Promise(drawn => requestAnimationFrame(() => requestAnimationFrame(drawn))))
    },
  }
}
