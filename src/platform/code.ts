/**
 * Code that is loaded on first use. A browser remembers for good that an `import()` has failed, and waits for ever for
 * one that doesn't answer. So it is given only files that have just arrived: the build sends every `import()` through
 * `loadCode` (see `vite.config.ts`), and one that failed can simply be tried again.
 */

const LIMIT = 15_000 // ms

/** The server has a newer build, and the running one's files no more: no retry helps, only a new start. */
export class CodeIsGone extends Error {}

/** Many a server gives out the app's own page for a file that it doesn't have. Any other page is a Wi-Fi's login, say. */
const isOwnPage = (html: string) => html.includes('<title>Civora</title>')

const arrived = new Set<string>()
const isInPage = (url: string) => !!document.querySelector(`script[src="${url}"], link[href="${url}"]`)

/** Brings a file into the browser's cache. Also under a service worker, which doesn't keep every file. */
async function bring(url: string, signal: AbortSignal) {
  if (arrived.has(url) || isInPage(url)) return
  const answer = await fetch(url, { signal })
  const isPage = answer.headers.get('content-type')?.includes('html')
  if (answer.status === 404 || (isPage && isOwnPage(await answer.text()))) throw new CodeIsGone(`${url} is gone`)
  if (!answer.ok || isPage) throw new Error(`${url} can't be had`)
  await answer.blob()
  arrived.add(url)
}

const linked = new Map<string, Promise<unknown>>()

/** Adds a file to the page, once. Styles are waited for, scripts only get a head start. */
function link(url: string) {
  if (isInPage(url)) return linked.get(url)
  const isStyle = url.endsWith('.css')
  const element = Object.assign(document.createElement('link'), { rel: isStyle ? 'stylesheet' : 'modulepreload', href: url })
  if (isStyle) {
    linked.set(url, new Promise((resolve, reject) => {
      element.onload = resolve
      element.onerror = () => {
        element.remove()
        reject(new Error(`${url} can't be had`))
      }
    }))
  }
  document.head.append(element)
  return linked.get(url)
}

/** `files`: all scripts and styles that `importIt` needs. */
export function loadCode<Module>(importIt: () => Promise<Module>, files: string[] = []): Promise<Module> {
  const urls = files.map(file => import.meta.env.BASE_URL + file)
  const limit = new AbortController()

  async function load() {
    await Promise.all(urls.map(url => bring(url, limit.signal)))
    await Promise.all(urls.map(link))
    return importIt()
  }

  return new Promise((resolve, reject) => {
    setTimeout(() => {
      reject(new Error('the code has not come in time'))
      limit.abort()
    }, LIMIT)
    load().then(resolve, reject)
  })
}
