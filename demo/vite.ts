import { getRequestListener } from '@hono/node-server'
import { runnerImport, type Connect, type Plugin } from 'vite'
import { setTimeout as wait } from 'node:timers/promises'
import { fileURLToPath } from 'node:url'

type Demo = typeof import('./app')

const entry = fileURLToPath(new URL('app.ts', import.meta.url))

/** A weak line, to find what a fast machine hides: each answer of the API comes after a half to one and a half of it. */
const late = Number(process.env.LATE ?? 0) // ms

const delayed = (answer: Demo['answer']) => async (request: Request) => {
  const response = await answer(request)
  if (late && request.url.includes('/api/')) await wait(late * (0.5 + Math.random()))
  return response
}

/** Runs the demo server inside Vite's own, so that one command and one port serve the whole thing. */
export function demoServer(): Plugin {
  const serve = (load: () => Promise<Demo>): Connect.NextHandleFunction => async (request, response, next) => {
    const { answer, isDemoPath } = await load()
    if (isDemoPath(request.url ?? '/')) void getRequestListener(delayed(answer))(request, response)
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
