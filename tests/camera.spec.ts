/*
 * Drives the photo dialog of a record form in a browser, with the camera functions of the page
 * wrapped or replaced. An init script notes streams, stills and file choosers in a global of the
 * page, and the tests read it back through evaluate. Functions handed to the page are sent as
 * source, so they see no variable of this module and must bring their own values. Each test begins
 * with the form open and its text typed, so a fault is put in before the photo dialog opens.
 */
import { expect, test, type App } from './app'
import { setHidden } from './helpers/gestures'

/** What the tests know of the phone's camera. */
interface Watched {
  /**
   * Streams stay listed after they end, so that a test can tell a released camera from one that
   * was never opened.
   */
  cameras: MediaStream[]
  /** The widths of the stills that the camera has given. */
  stills: (number | undefined)[]
  /** For each chooser that was opened: whether it was the camera app, and whether the app held the camera then. */
  choosers: { isCameraApp: boolean; wasHeld: boolean }[]
  /**
   * Set by the first change of visibility and not reset: false at the end proves that the page
   * stayed in front throughout.
   */
  wasHidden: boolean
  held: () => number
}
declare const watched: Watched

/** Runs in the page. */
function watchCamera() {
  const held = () => watched.cameras.filter(one => one.active).length
  Object.assign(window, { watched: { cameras: [], stills: [], choosers: [], wasHidden: false, held } satisfies Watched })
  // The wrappers go on the prototype. A test that sets its own function on navigator.mediaDevices
  // shadows this one, and its streams are listed only if it calls on to the prototype.
  const { getUserMedia } = MediaDevices.prototype
  MediaDevices.prototype.getUserMedia = async function (wish) {
    const camera = await getUserMedia.call(this, wish)
    watched.cameras.push(camera)
    return camera
  }
  const { takePhoto } = ImageCapture.prototype
  ImageCapture.prototype.takePhoto = function (wish) {
    watched.stills.push(wish?.imageWidth)
    return takePhoto.call(this, wish)
  }
  // Runs in the capture phase at the window, before the input's own listeners, so wasHeld tells
  // the state at the moment of opening.
  addEventListener('click', ({ target }) => {
    if (!(target instanceof HTMLInputElement) || target.type !== 'file') return
    watched.choosers.push({ isCameraApp: !!target.capture, wasHeld: held() > 0 })
  }, true)
  addEventListener('visibilitychange', () => { watched.wasHidden = true })
}

const WORDS = '居家观察，无不适'

const camera = (app: App) => app.page.getByRole('dialog', { name: '拍照' })
const shutter = (app: App) => camera(app).getByRole('button', { name: '拍照' })
const photos = (app: App) => app.photoField().locator('img')
const held = (app: App) => app.page.evaluate(() => watched.held())
const addTile = (app: App) => app.screen.getByRole('button', { name: '添加图片' })

/** Until the live picture is there. */
async function openCamera(app: App) {
  await addTile(app).click()
  await expect(shutter(app)).toBeEnabled()
}

async function pick(app: App, opener: () => Promise<void>) {
  // The wait starts before the opener; a chooser that opened first would be missed.
  const chooser = app.page.waitForEvent('filechooser')
  await opener()
  await (await chooser).setFiles('public/icon-192.png')
}

async function openForm(app: App) {
  await app.tap('情况记录')
  await app.fill('请填写', WORDS)
}

test.beforeEach(async ({ app }) => {
  // An init script works only in documents loaded after it, so it precedes the login.
  await app.page.addInitScript(watchCamera)
  await app.login('AdminMember', 1)
  await app.tap('应急管理')
  await openForm(app)
})

test('a half-filled form is whole after its photos, and lets them go when it is left', async ({ app }) => {
  // Both clicks fall in one task, before the app can redraw. They must open one camera only: a
  // single press of back closes it below, and no stream is left.
  await addTile(app).evaluate((tile: HTMLElement) => [tile.click(), tile.click()])
  for (const count of [1, 2]) {
    await shutter(app).click()
    await expect(camera(app)).toContainText(`${count}/4`)
  }
  await app.pressBack()
  await expect(camera(app)).toHaveCount(0)
  await expect(app.screen.getByPlaceholder('请填写')).toHaveValue(WORDS)
  await expect(photos(app)).toHaveCount(2)
  expect(await held(app)).toBe(0)
  expect(await app.page.evaluate(() => watched)).toMatchObject({ wasHidden: false, choosers: [], stills: { length: 2 } })

  // the last photo closes the camera
  await openCamera(app)
  await shutter(app).click()
  await shutter(app).click()
  await expect(camera(app)).toHaveCount(0)
  await expect(photos(app)).toHaveCount(4)
  expect(await held(app)).toBe(0)

  const paths = await photos(app).evaluateAll(all => all.map(one => (one as HTMLImageElement).src))
  // Reads each photo's address again: a type while it can be fetched, 'gone' once the fetch is
  // refused, as with a revoked object URL.
  const types = () => app.page.evaluate(paths => Promise.all(paths.map(path =>
    fetch(path).then(file => file.headers.get('content-type'), () => 'gone'))), paths)
  expect(await types()).toEqual(Array(4).fill('image/jpeg'))
  await app.tap('取消')
  await expect.poll(types).toEqual(Array(4).fill('gone'))
})

const FRAME = 1600 // the live picture, shrunk
/**
 * Each row gives the width that the finished photo must have: 1599 proves that the still was used,
 * 1600 that the live picture took its place.
 */
const cameras: [what: string, width: number, prepare: () => unknown][] = [
  ['takes stills of any size', 1599, () => Object.assign(ImageCapture.prototype, {
    getPhotoCapabilities: async () => ({ imageWidth: { min: 320, max: 8160 } }),
    takePhoto({ imageWidth }: Required<PhotoSettings>) { // a pixel less, to be told from the frame
      // The number is written out because FRAME does not exist in the page. A wish for any width
      // but 1600 gives a photo 7 wide, which fails the check.
      const still = new OffscreenCanvas(imageWidth === 1600 ? 1599 : 7, 10)
      still.getContext('2d')
      return still.convertToBlob()
    },
  })],
  ['takes only huge stills', FRAME, () => Object.assign(ImageCapture.prototype, {
    getPhotoCapabilities: async () => ({ imageWidth: { min: 8160, max: 8160 } }),
    takePhoto: async () => (await fetch('/icon-192.png')).blob(),
  })],
  ['takes no stills', FRAME, () => Reflect.deleteProperty(window, 'ImageCapture')],
  ['fails to take a still', FRAME, () => { ImageCapture.prototype.takePhoto = () => Promise.reject(new Error('busy')) }],
  ['never ends its still', FRAME, () => { ImageCapture.prototype.takePhoto = () => new Promise(() => {}) }],
  ['gives a broken still', FRAME, () => { ImageCapture.prototype.takePhoto = async () => new Blob(['noise']) }],
]
for (const [what, width, prepare] of cameras) {
  test(`a camera that ${what} gives a photo`, async ({ app }) => {
    await app.page.evaluate(prepare)
    await openCamera(app)
    await shutter(app).click()
    await app.tap('完成')
    await expect(photos(app)).toHaveJSProperty('naturalWidth', width)
  })
}

test('a photo stands upright though the phone is held sideways, and its screen locked', async ({ app }) => {
  await app.page.evaluate(() => {
    ImageCapture.prototype.takePhoto = () => { // black, and white at the right
      const still = new OffscreenCanvas(40, 20)
      const brush = still.getContext('2d')!
      brush.fillRect(0, 0, 40, 20)
      brush.fillStyle = '#fff'
      brush.fillRect(20, 0, 20, 20)
      return still.convertToBlob()
    }
  })
  await openCamera(app)
  // Position and tap are given in one task, so that no other motion event can come between them.
  await shutter(app).evaluate((button: HTMLElement) => {
    const accelerationIncludingGravity = { x: 9.6, y: 1, z: 2 } // its right side is up
    dispatchEvent(new DeviceMotionEvent('devicemotion', { accelerationIncludingGravity }))
    button.click()
  })
  await app.tap('完成')
  const topAndBottom = await photos(app).evaluate(async (photo: HTMLImageElement) => {
    await photo.decode()
    const canvas = Object.assign(document.createElement('canvas'), { width: photo.naturalWidth, height: photo.naturalHeight })
    const brush = canvas.getContext('2d')!
    brush.drawImage(photo, 0, 0)
    // Turned upright, the still of 40 by 20 is 20 by 40, and the two points lie in its upper and
    // lower half. Left unturned, x 10 is in the black half and y 35 is below the picture, so both
    // would read black.
    return [5, 35].map(y => brush.getImageData(10, y, 1, 1).data[0]! > 128 ? 'white' : 'black')
  })
  expect(topAndBottom).toEqual(['white', 'black'])
})

/** The photo that is taken next comes only with the event "ready". Runs in the page. */
function holdPhoto() {
  const { toBlob } = HTMLCanvasElement.prototype
  HTMLCanvasElement.prototype.toBlob = function (...wish) {
    addEventListener('ready', () => toBlob.apply(this, wish))
    // Put back at the first call, so just one photo is held and the next is made as usual.
    HTMLCanvasElement.prototype.toBlob = toBlob
  }
}

test('a form whose camera was closed at once waits for its photo; nobody else does', async ({ app }) => {
  await openCamera(app)
  await app.page.evaluate(holdPhoto)
  await shutter(app).click()
  await app.pressBack()
  const cover = app.page.getByText('正在处理图片')
  await expect(cover).toBeVisible()
  await expect(photos(app)).toHaveCount(0)
  await app.page.evaluate(() => dispatchEvent(new Event('ready')))
  await expect(cover).toHaveCount(0)
  await expect(photos(app)).toHaveCount(1)

  await openCamera(app)
  await app.page.evaluate(holdPhoto)
  await shutter(app).click()
  await app.page.evaluate(() => history.go(-2)) // the form goes with its camera
  await expect(addTile(app)).toHaveCount(0)
  // No event "ready" was sent this time, so the photo is still held. With a timeout of 1 ms the
  // cover must be gone already, not go later.
  await expect(cover).toHaveCount(0, { timeout: 1 })
})

/** WebKit opens no chooser once a tap has waited for an answer; here such a tap waits for ever. Runs in the page. */
async function answerNoMore() {
  // The first question is skipped where mediaDevices was removed. Both are answered before the
  // second is silenced, which leaves the form time for what it asked on opening.
  await Promise.all([navigator.mediaDevices?.enumerateDevices(), navigator.permissions.query({ name: 'camera' })])
  navigator.permissions.query = () => new Promise(() => {})
}

const withoutCamera: [why: string, prepare: () => unknown][] = [
  ['the phone has no camera', () => { navigator.mediaDevices.enumerateDevices = async () => [] }],
  ['the page has no HTTPS', () => Reflect.deleteProperty(Navigator.prototype, 'mediaDevices')],
  ['the camera was refused before', () => { navigator.permissions.query = async () => ({ state: 'denied' }) as PermissionStatus }],
]
for (const [why, prepare] of withoutCamera) {
  test(`the chooser opens at once when ${why}`, async ({ app }) => {
    await app.tap('取消')
    await app.page.evaluate(prepare)
    await openForm(app)
    await app.page.evaluate(answerNoMore)
    await pick(app, () => addTile(app).click())
    await expect(photos(app)).toHaveCount(1)
  })
}

for (const [name, words] of [['NotAllowedError', '请在系统设置中允许使用相机'], ['NotReadableError', '相机无法使用']] as const) {
  test(`after a ${name} the camera says so, and the album serves`, async ({ app }) => {
    await app.page.evaluate(name => { navigator.mediaDevices.getUserMedia = () => Promise.reject(new DOMException('', name)) }, name)
    await addTile(app).click()
    await expect(camera(app).getByRole('alert')).toContainText(words)
    await expect(shutter(app)).toBeDisabled()
    await pick(app, () => app.tap('相册'))
    await expect(camera(app)).toHaveCount(0)
    await expect(photos(app)).toHaveCount(1)
  })
}

test('the camera is given up for a call and for the phone\'s own app, and is there again afterwards', async ({ app }) => {
  await openCamera(app)
  await setHidden(app, true)
  expect(await held(app)).toBe(0)
  await setHidden(app, false)
  await expect(shutter(app)).toBeEnabled()

  const chooser = app.page.waitForEvent('filechooser')
  await app.tap('系统相机')
  await (await chooser).element().dispatchEvent('cancel')
  await expect(shutter(app)).toBeEnabled()
  // One, not two: the stream from before the chooser must not live on beside the new one.
  expect(await held(app)).toBe(1)

  await pick(app, () => app.tap('相册'))
  await expect(photos(app)).toHaveCount(1)
  expect(await app.page.evaluate(() => watched.choosers))
    .toEqual([{ isCameraApp: true, wasHeld: false }, { isCameraApp: false, wasHeld: false }])
  expect(await held(app)).toBe(0)
})

test('a camera that opens after the user has gone back is switched off', async ({ app }) => {
  await app.page.evaluate(() => {
    const { getUserMedia } = MediaDevices.prototype
    const allowed = new Promise(resolve => addEventListener('allowed', resolve))
    // The function taken from the prototype is the wrapper of watchCamera, so the late stream is
    // listed too.
    navigator.mediaDevices.getUserMedia = wish => allowed.then(() => getUserMedia.call(navigator.mediaDevices, wish))
  })
  await addTile(app).click()
  await camera(app).getByRole('button', { name: '关闭' }).click()
  await app.page.evaluate(() => dispatchEvent(new Event('allowed')))
  // An empty list means that the stream hasn't come yet, and [true] that it still runs; the poll
  // goes on until neither holds.
  await expect.poll(() => app.page.evaluate(() => watched.cameras.map(one => one.active))).toEqual([false])
})
