/**
 * Code that is loaded on first use. A browser remembers for good that an `import()` has failed, and waits for ever for
 * one that doesn't answer. So it is given only files that have just arrived: the build sends every `import()` through
 * `loadCode` (see `vite.config.ts`), and one that failed can simply be tried again.
 */

const LIMIT = 15_000 // ms

const arrived = new Set<string>()
const isInPage = (url: string) => !!document.querySelector(`script[src="${url}"], link[href="${url}"]`)

/** Brings a file into the browser's cache. */
async function bring(url: string, signal: AbortSignal) {
  if (arrived.has(url) || isInPage(url)) return
  const answer = await fetch(url, { signal })
  const isPage = answer.headers.get('content-type')?.includes('html') // a Wi-Fi login, say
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
  const signal = AbortSignal.timeout(LIMIT)

  async function load() {
    const isOnPhone = !!navigator.serviceWorker?.controller
    if (!isOnPhone) await Promise.all(urls.map(url => bring(url, signal)))
    await Promise.all(urls.map(link))
    return importIt()
  }

  return new Promise((resolve, reject) => {
    signal.onabort = () => reject(signal.reason)
    load().then(resolve, reject)
  })
}
