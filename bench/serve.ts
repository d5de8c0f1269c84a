/*
 * Sends each request either to the demo server, if its path belongs there, or to a file in the
 * built folder, which is read and gzipped anew every time.
 */
import { getRequestListener } from '@hono/node-server'
import { readFile } from 'node:fs/promises'
import { createServer } from 'node:http'
import { extname, join } from 'node:path'
import { gzipSync } from 'node:zlib'
import { answer, isDemoPath } from '../demo/app'

const types: Record<string, string> = {
  '.html': 'text/html', '.js': 'text/javascript', '.css': 'text/css', '.svg': 'image/svg+xml', '.png': 'image/png',
  '.json': 'application/json', '.webmanifest': 'application/json', '.woff2': 'font/woff2',
}

/** Serves a built folder as a web server would: compressed, with the demo server beside it. */
export function serve(folder: string): Promise<{ url: string; close: () => void }> {
  const demo = getRequestListener(answer)
  const server = createServer(async (request, response) => {
    const url = request.url ?? '/'
    if (isDemoPath(url)) return demo(request, response)
    const path = url === '/' ? 'index.html' : url.split('?')[0]!
    const body = await readFile(join(folder, path)).catch(() => undefined)
    // Any failed read ends here as a 404, a missing file as well as a folder.
    if (!body) return response.writeHead(404).end()
    // Vite's asset names change with their content by default, so a year in the cache does no
    // harm; `index.html` goes without this header.
    if (path.startsWith('/assets/')) response.setHeader('cache-control', 'max-age=31536000, immutable')
    response.writeHead(200, { 'content-type': types[extname(path)] ?? 'application/octet-stream', 'content-encoding': 'gzip' })
    response.end(gzipSync(body))
  })
  // Port 0 lets the system choose a free port, which is known only once the server listens.
  return new Promise(resolve => server.listen(0, '127.0.0.1', () => {
    const address = server.address() as { port: number }
    resolve({ url: `http://127.0.0.1:${address.port}`, close: () => server.close() })
  }))
}
