const pause = (ms: number) => new Promise<void>(resolve => setTimeout(resolve, ms))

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
const TAKEOVER = 2000 // ms after which the old build starts after all

/**
 * Lets a build that is waiting take over, unless another tab is using the old one. The browser would wait until the last
 * tab is closed, and a reload closes none. True when the page is to be loaded anew for it.
 */
export async function tookOver(): Promise<boolean> {
  if (!navigator.locks) return false
  const isTaken = await Promise.race([takeOverIfAlone().catch(() => false), pause(TAKEOVER)])
  navigator.locks.request(IN_USE, { mode: 'shared' }, () => new Promise(() => {})).catch(console.error)
  return !!isTaken
}

async function takeOverIfAlone() {
  const next = navigator.serviceWorker?.controller && (await navigator.serviceWorker.getRegistration())?.waiting
  return !!next && navigator.locks.request(IN_USE, { ifAvailable: true }, async isAlone => {
    if (isAlone) await activate(next)
    return !!isAlone
  })
}

/** Starts the app anew with the newest build; false when this one is the newest, or none can be had. */
export async function renewApp(): Promise<boolean> {
  try {
    const registration = await navigator.serviceWorker?.getRegistration()
    await registration?.update()
    const next = registration?.installing ?? registration?.waiting
    if (!next) return false
    await activate(next)
    location.reload()
    return true
  } catch {
    return false
  }
}

async function activate(worker: ServiceWorker) {
  await reached(worker, 'installed')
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
