/** The first screen has a weak line for itself before the rest of the app is fetched. */
const HEAD_START = 3000

/** Keeps the app's code on the phone, so that it starts from there. A new build takes over at the next start. */
export async function keepOnPhone() {
  if (!import.meta.env.PROD) return
  await new Promise(resolve => setTimeout(resolve, HEAD_START))
  await navigator.serviceWorker?.register('/sw.js')
}

/** Starts the app anew with the newest build; false when this one is the newest, or none can be had. */
export async function renewApp(): Promise<boolean> {
  try {
    const registration = await navigator.serviceWorker?.getRegistration()
    await registration?.update()
    const next = registration?.installing ?? registration?.waiting
    if (!next) return false
    await reached(next, 'installed')
    next.postMessage({ type: 'SKIP_WAITING' })
    await reached(next, 'activated')
    location.reload()
    return true
  } catch {
    return false
  }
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
