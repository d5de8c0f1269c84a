import browserConsole from 'node:console' // no spy of a test reaches it
import { createServer, type IncomingHttpHeaders } from 'node:http'
import type { AddressInfo } from 'node:net'
import { afterAll } from 'vitest'

export interface Received {
  method: string
  path: string
  query: [string, string][]
  headers: IncomingHttpHeaders
  body: string
}

interface Reply {
  status?: number
  header?: Record<string, string>
  /** A text goes as it is, everything else as JSON. */
  body?: unknown
}

/** The test's browser prints each refusal and each line that breaks. Those of a test's own server are wanted. */
function keepQuietAbout(url: string) {
  const print = browserConsole.error
  browserConsole.error = (said: unknown, ...more: unknown[]) => {
    const isWanted = said instanceof Error ? 'code' in said && said.code === 'ECONNRESET' : String(said).includes(`${url}/`)
    if (!isWanted) print(said, ...more)
  }
}

/** A real server for the tests of one file: keeps what it receives, and answers as `reply` says (nothing: hangs up). */
export async function startServer() {
  const test = {
    url: '',
    received: [] as Received[],
    reply: (() => ({})) as (request: Received) => Reply | undefined | Promise<Reply | undefined>,
  }

  const server = createServer(async (request, response) => {
    response.setHeader('access-control-allow-origin', '*')
    response.setHeader('access-control-allow-headers', '*')
    response.setHeader('access-control-allow-methods', '*')
    if (request.method === 'OPTIONS') return response.end()

    const chunks: Buffer[] = []
    for await (const chunk of request) chunks.push(chunk as Buffer)
    const { pathname, searchParams } = new URL(request.url!, 'http://server')
    const arrived = {
      method: request.method!,
      path: pathname,
      query: [...searchParams],
      headers: request.headers,
      body: Buffer.concat(chunks).toString(),
    }
    test.received.push(arrived)
    const reply = await test.reply(arrived)
    if (!reply) return request.socket.destroy()
    const { status = 200, header, body = {} } = reply
    return response.writeHead(status, header).end(typeof body === 'string' ? body : JSON.stringify(body))
  })
  await new Promise<void>(listening => server.listen(0, '127.0.0.1', listening))
  test.url = `http://127.0.0.1:${(server.address() as AddressInfo).port}`
  keepQuietAbout(test.url)
  afterAll(() => {
    server.closeAllConnections()
    server.close()
  })
  return test
}
