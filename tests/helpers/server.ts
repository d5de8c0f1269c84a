import { getRequestListener } from '@hono/node-server'
import { readFile } from 'node:fs/promises'
import { createServer } from 'node:http'
import { extname, join } from 'node:path'
import { setTimeout as wait } from 'node:timers/promises'
import { gzipSync } from 'node:zlib'
import { answer, isDemoPath } from '../../demo/app'

const types: Record<string, string> = {
  '.html': 'text/html', '.js': 'text/javascript', '.css': 'text/css', '.svg': 'image/svg+xml', '.png': 'image/png',
  '.json': 'application/json', '.webmanifest': 'application/json', '.woff2': 'font/woff2',
}

export interface Server {
  url: string
  /** What is served; another one is a deployment. */
  folder: string
  /** Is told of each file that goes out, and gives the milliseconds that it takes. A service worker feels this too. */
  line?: (path: string, bytes: number) => number
  close: () => void
}

/** Serves a built folder as a web server would: compressed, with the demo server beside it. */
export async function serve(folder: string): Promise<Server> {
  const demo = getRequestListener(answer)
  const http = createServer(async (request, response) => {
    const url = request.url ?? '/'
    if (isDemoPath(url)) return demo(request, response)
    const path = url.split('?')[0]!.replace(/\/$/, '/index.html')
    const body = await readFile(join(server.folder, path)).then(gzipSync, () => undefined)
    if (!body) return response.writeHead(404).end()
    if (server.line) await wait(server.line(path, body.length))
    if (path.includes('/assets/')) response.setHeader('cache-control', 'max-age=31536000, immutable')
    response.writeHead(200, { 'content-type': types[extname(path)] ?? 'application/octet-stream', 'content-encoding': 'gzip' })
    response.end(body)
  })
  await new Promise<void>(resolve => http.listen(0, '127.0.0.1', resolve))
  const { port } = http.address() as { port: number }
  const server: Server = { url: `http://127.0.0.1:${port}`, folder, close: () => http.close() }
  return server
}
