/*
 * Drives requestPermissions against a stubbed native shell and watches its dialogs in a mounted
 * OverlayHost. androidThat builds a phone whose answer waits for a moment that the test picks, so
 * the page can be checked while the question stands. The browser test runs first, before a shell
 * is stubbed, since nothing here takes a stub back.
 */
import { expect, test, vi } from 'vitest'
import { createApp } from 'vue'
import OverlayHost from '@/components/shell/OverlayHost.vue'
import { storage } from '@/platform/storage'
import { requestPermissions } from './permissions'

createApp(OverlayHost).mount(document.body)
const logged = vi.spyOn(console, 'error').mockReturnValue()

const lists = { granted: [], refused: [], refusedForGood: [] }
const camera = ['android.permission.CAMERA']
const failure = { code: 7, message: '?' }
const REASON = '相机/相册使用权限说明'
const REFUSED = '操作权限已被拒绝，请手动前往设置'

/**
 * Awaited inside the phone's request: if the reason never appears, the request rejects and the row
 * gets a failure record instead of its answer.
 */
const reasonIsShown = async () => { await expect.poll(() => document.body.textContent).toContain(REASON) }

/** An Android whose user answers in a moment. */
function androidThat(answer: object, moment: () => Promise<void>) {
  const permissions = {
    openSettings: vi.fn(),
    request: vi.fn(async () => {
      await moment()
      if (answer === failure) throw failure
      return answer
    }),
  }
  vi.stubGlobal('nativeShell', { platform: 'android', plugins: { permissions } })
  return permissions
}

test('a browser asks by itself', async () => {
  expect(await requestPermissions('CAMERA')).toBe(1)
  expect(storage.get('CAMERA')).toBeUndefined()
})

test.each([
  { phone: 'grants', says: { ...lists, granted: camera }, answer: 1, reasonIsKnown: true },
  { phone: 'refuses this time', says: { ...lists, refused: camera }, answer: 0, reasonIsKnown: false },
  { phone: 'refuses for good', says: { ...lists, refusedForGood: camera }, answer: -1, reasonIsKnown: true, offersSettings: true },
  { phone: 'fails', says: failure, answer: failure, reasonIsKnown: true, offersSettings: true },
])('Android $phone', async ({ says, answer, reasonIsKnown, offersSettings = false }) => {
  // Makes each row a first time. The true kept by an earlier row would suppress the reason that
  // the phone waits for.
  storage.remove('CAMERA')
  const phone = androidThat(says, reasonIsShown)

  // Compared by content, since askPhone builds a new record from the code and message it caught.
  expect(await requestPermissions('CAMERA')).toEqual(answer)
  expect(phone.request).toHaveBeenCalledWith('android.permission.CAMERA')
  expect(storage.get('CAMERA')).toBe(reasonIsKnown)
  await expect.poll(() => document.body.textContent).not.toContain(REASON)

  if (offersSettings) {
    await expect.poll(() => document.body.textContent).toContain(REFUSED)
    const settings = [...document.querySelectorAll('button')].find(button => button.textContent?.includes('立即设置'))
    settings!.click()
    await expect.poll(() => document.body.textContent).not.toContain(REFUSED)
  }
  expect(phone.openSettings).toHaveBeenCalledTimes(offersSettings ? 1 : 0)
  // Taking the calls out also empties the spy for the next row.
  expect(logged.mock.calls.splice(0)).toEqual(answer === failure ? [['申请权限错误：7 ?']] : [])
})

test('the reason is given once', async () => {
  storage.set('CAMERA', true)
  androidThat({ ...lists, granted: camera }, async () => {
    // Must time out: a reason shown within 200 ms makes the request reject, and the answer is no
    // longer 1.
    await expect(vi.waitFor(() => expect(document.body.textContent).toContain(REASON), 200)).rejects.toThrow()
  })
  expect(await requestPermissions('CAMERA')).toBe(1)
})
