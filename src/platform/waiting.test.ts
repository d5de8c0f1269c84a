/*
 * Checks what happens when an answer comes late, once for a user who is still waiting and once for
 * one who has moved to another page. Every slow dependency is mocked to return the shared
 * `late.answer`, which `begin` replaces with a pending promise before it starts the action and
 * settles when `arrive` is called. `effects` takes a snapshot of what the user could notice, and
 * comparing two snapshots shows whether the answer did anything. Timeouts are faked, so the
 * loading notice appears only when a test moves the clock.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { openReport } from './documents'
import { lateOverlay, offerRestart, overlays } from './overlays'
import { open, relaunch, topPage } from './pages'
import { pickPhotos } from './photos'
import { scanCode } from './scanner'
import { notice, showLoading } from './toast'

const { late } = vi.hoisted(() => ({ late: { answer: Promise.resolve() as Promise<never> } }))

vi.mock('@/routes', () => ({ findRoute: (path: string) => ({ path, page: async () => ({ default: {} }) }) }))
vi.mock('@/components/dialogs/CodeScanner.vue', () => ({ default: {} }))
vi.mock('./jpeg', () => ({ shrink: () => late.answer }))
vi.mock('./install', () => ({ prepareRestart: () => late.answer }))
vi.stubGlobal('BarcodeDetector', class { static getSupportedFormats = () => late.answer })

const reload = vi.spyOn(location, 'reload').mockReturnValue()
const download = vi.spyOn(HTMLAnchorElement.prototype, 'click').mockReturnValue()

// No file dialog can open here, so a click at once hands over one file and reports the change.
// `files` is defined on the element itself because the inherited property accepts no plain array.
vi.spyOn(HTMLInputElement.prototype, 'click').mockImplementation(function (this: HTMLInputElement) {
  Object.defineProperty(this, 'files', { value: [new File([], 'a.heic')] })
  this.dispatchEvent(new Event('change'))
})

/** All that can come of waiting. */
const effects = () => [
  topPage.value!.route.path, overlays.length, notice.text, notice.loading, reload.mock.calls.length, download.mock.calls.length,
]

async function restart() {
  const offer = offerRestart()
  overlays[0]!.close(true)
  await offer
}

const lost = new Error('lost')
const waits = {
  'an overlay': { ask: () => lateOverlay(() => late.answer), answers: [{ default: {} }, lost] },
  'the scanner': { ask: () => scanCode({ kinds: 'qr' }), answers: [['qr_code'], lost] },
  'a new start': { ask: restart, answers: [true, false] },
  'a document': { ask: () => openReport(() => late.answer, 'a.pdf'), answers: [{ statusCode: 200, data: new Blob() }, lost] },
  'a photo': { ask: () => pickPhotos({ max: 1 }), answers: [lost] },
}
const cases = Object.entries(waits).flatMap(([what, { ask, answers }]) => answers.map(answer => ({ what, ask, answer })))

beforeEach(async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  vi.spyOn(console, 'error').mockReturnValue()
  await relaunch('list')
  notice.text = ''
})

/** Asks, and gives the way to let the answer come. */
function begin({ ask, answer }: typeof cases[number]) {
  // The promise runs its executor at once, so the real `settle` is in place before `ask` starts.
  let settle = () => {}
  late.answer = new Promise<never>((resolve, reject) => {
    settle = () => answer === lost ? reject(lost) : resolve(answer as never)
  })
  const before = effects()
  const asked = ask()
  return { before, asked, arrive: () => { settle() } }
}

test.each(cases)('who waits for $what sees what comes of it: $answer', async one => {
  const { before, arrive } = begin(one)
  await vi.advanceTimersByTimeAsync(500)
  expect(notice.loading).not.toBe('')
  arrive()
  await vi.waitFor(() => {
    expect(notice.loading).toBe('')
    expect(effects()).not.toEqual(before)
  })
})

test('a second tap meanwhile opens no second scanner', async () => {
  late.answer = Promise.resolve(['qr_code'] as never)
  void scanCode({ kinds: 'qr' })
  await scanCode({ kinds: 'all' })
  await vi.waitFor(() => { expect(overlays).toHaveLength(1) })
})

test.each(cases)('who has left for another page is not troubled by $what: $answer', async one => {
  const { asked, arrive } = begin(one)
  // Lets the steps already due run, so that the action is really waiting for the answer before the
  // page changes.
  await vi.advanceTimersByTimeAsync(0)
  await open('form')
  await vi.advanceTimersByTimeAsync(500)
  expect(notice.loading).toBe('')
  // The new page's own loading notice is part of the snapshot, so a late answer that hides it
  // fails the test.
  showLoading('提交中')
  const before = effects()
  arrive()
  await asked
  expect(effects()).toEqual(before)
})
