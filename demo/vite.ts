import { getRequestListener } from '@hono/node-server'
import { runnerImport, type Connect, type Plugin } from 'vite'
import { fileURLToPath } from 'node:url'

type Demo = typeof import('./app')

const entry = fileURLToPath(new URL('app.ts', import.meta.url))

/** Runs the demo server inside Vite's own, so that one command and one port serve the whole thing. */
export function demoServer(): Plugin {
  const serve = (load: () => Promise<Demo>): Connect.NextHandleFunction => async (request, response, next) => {
    const { answer, isDemoPath } = await load()
    if (isDemoPath(request.url ?? '/')) void getRequestListener(answer)(request, response)
    else next()
  }
  return {
    name: 'demo-server',
    // the demo server says itself who may call it from elsewhere
    config: () => ({ server: { cors: false }, preview: { cors: false } }),
    configureServer(server) {
      // asked for at each request, so that changes count at once
      server.middlewares.use(serve(() => server.ssrLoadModule(entry) as Promise<Demo>))
    },
    async configurePreviewServer(server) {
      const { module } = await runnerImport<Demo>(entry)
      server.middlewares.use(serve(() => Promise.resolve(module)))
    },
  }
}
