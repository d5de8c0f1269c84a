const pause = (ms: number) => new Promise<undefined>(resolve => setTimeout(resolve, ms))
const within = <T>(ms: number, coming: Promise<T>) => Promise.race([coming, pause(ms)])

/**
 * Milliseconds after which the app goes on without the service worker's answer. Who waits for an update can do without it:
 * what is on its way still arrives, and is there at the next start.
 */
const LIMIT = { look: 2000, takeover: 15_000, fetch: 60_000, update: 20_000 }

/** The first screen has a weak line for itself before the rest of the app is fetched. */
const HEAD_START = 3000

/** Keeps the app's code on the phone, so that it starts from there. A new build is fetched meanwhile, and waits. */
export async function keepOnPhone() {
  if (!import.meta.env.PROD) return
  await pause(HEAD_START)
  await navigator.serviceWorker?.register(`${import.meta.env.BASE_URL}sw.js`)
}

/** Every open tab has a share in this lock, so whoever gets it whole is alone. */
const IN_USE = `civora.inUse:${import.meta.env.BASE_URL}`

/**
 * Lets a build that is waiting take over, unless another tab is using the old one. The browser would wait until the last
 * tab is closed, and a reload closes none. True when the page is to be loaded anew for it.
 */
export async function tookOver(): Promise<boolean> {
  if (!navigator.locks) return false
  const isTaken = await takeOverIfAlone().catch(() => false)
  navigator.locks.request(IN_USE, { mode: 'shared' }, () => new Promise(() => {})).catch(console.error)
  return isTaken
}

async function takeOverIfAlone() {
  if (!navigator.serviceWorker?.controller) return false
  const next = (await within(LIMIT.look, navigator.serviceWorker.getRegistration()))?.waiting
  return !!next && navigator.locks.request(IN_USE, { ifAvailable: true }, async isAlone => {
    if (isAlone) await within(LIMIT.takeover, activate(next))
    return next.state === 'activated'
  })
}

/** The newest build, once it is on the phone; nothing when that is the running one, or none can be had. */
async function fetchNewBuild() {
  try {
    const registration = await navigator.serviceWorker?.getRegistration()
    await registration?.update()
    const next = registration?.installing ?? registration?.waiting
    if (next) await reached(next, 'installed')
    return next
  } catch {
    return undefined
  }
}

/** Fetches the build that the next start is to find. False when that would be in vain, since another tab holds the old one. */
export async function prepareRestart() {
  if (!await within(LIMIT.fetch, fetchNewBuild())) return true
  const { held = [] } = await navigator.locks.query()
  return held.filter(({ name }) => name === IN_USE).length < 2
}

/** Starts the app anew with the newest build; false when this one is the newest, or none can be had for now. */
export async function renewApp(): Promise<boolean> {
  const next = await within(LIMIT.update, fetchNewBuild())
  if (!next) return false
  await within(LIMIT.takeover, activate(next))
  if (next.state !== 'activated') return false
  location.reload()
  return true
}

async function activate(worker: ServiceWorker) {
  worker.postMessage({ type: 'SKIP_WAITING' })
  await reached(worker, 'activated')
}

const stages: ServiceWorkerState[] = ['parsed', 'installing', 'installed', 'activating', 'activated']

const reached = (worker: ServiceWorker, stage: ServiceWorkerState) => new Promise<void>((resolve, reject) => {
  const look = () => {
    if (worker.state === 'redundant') reject(new Error('the new build could not be fetched'))
    else if (stages.indexOf(worker.state) >= stages.indexOf(stage)) resolve()
  }
  worker.addEventListener('statechange', look)
  look()
})
