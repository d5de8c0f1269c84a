/*
 * Checks the records and lists of emergency control, from the forms a user fills in down to what
 * leaves the browser. Plain writes are read from the network by `watchWrites`, forms with photos
 * by `watchUploads`, which wraps the page's `XMLHttpRequest`. Both return an array that goes on
 * filling while the test runs, so they are set up before the login and compared at the end. The
 * other tests break or rewrite the server's answers, and check what the screen then says.
 */
import { expect, test, type App } from './app'
import { tapTwice } from './helpers/gestures'
import { loseRequests, loseUploadsAnswer, watchWrites } from './helpers/network'
import { cards } from './helpers/screen'
import { choose, chooseAsOffered } from './helpers/wheels'

const DAY = /^\d{4}-\d\d-\d\d$/

/** Every form with photos that the app sends: its parts by name, a photo as "file", and the field that has several. */
async function watchUploads({ page }: App) {
  const sent: Record<string, string>[] = []
  // Must come before the app is opened: an init script acts only on pages loaded after it was
  // added, and that script takes `noteUpload` from `window` as soon as it runs.
  await page.exposeFunction('noteUpload', (parts: Record<string, string>) => sent.push(parts))
  // the browser doesn't show a body with files to those who watch the network
  await page.addInitScript(() => {
    const { noteUpload } = window as unknown as { noteUpload(parts: object): void }
    window.XMLHttpRequest = class extends XMLHttpRequest {
      several: string | null = null
      override setRequestHeader(name: string, value: string) {
        if (name === 'unifile-arr') this.several = value
        super.setRequestHeader(name, value)
      }
      override send(body: FormData) {
        const parts = [...body].map(([name, value]) => [name, typeof value === 'string' ? value : 'file'])
        // Noted before the request is sent, so an upload that is then refused or loses its answer
        // is listed too. Should a part's name occur twice, `Object.fromEntries` keeps the last.
        noteUpload({ ...Object.fromEntries(parts), several: this.several })
        super.send(body)
      }
    }
  })
  return sent
}

test('whoever is responsible notes a temperature from the home, once', async ({ app }) => {
  const sent = watchWrites(app, /controllog/)
  await app.login('ControlResponsiblePerson')
  await expect(cards(app)).toHaveCount(6)
  await expect(cards(app).nth(2).getByRole('button')).toHaveText(['情况记录'])
  const name = await cards(app).first().getByRole('heading').textContent()

  await app.tap('体温检测')
  await expect(app.screen).toContainText(`姓名${name}`)
  // Nothing may leave the phone here: the comparison at the end allows one write in all, for this
  // tap and the two quick ones later.
  await app.tap('提交')
  await app.isTold('请选择体温检测和走访时间')
  await chooseAsOffered(app, '走访时间')
  await choose(app, '体温检测', '37.0')
  await tapTwice(app, '提交')
  await app.isTold('提交成功！')
  await expect(cards(app)).toHaveCount(6)
  expect(sent).toEqual([{ recordate: expect.stringMatching(DAY), recordType: 1, temperatureDetectionResult: 37 }])
})

test('a record with photos outlives a refusal and a lost answer', async ({ app }) => {
  const sent = await watchUploads(app)
  await app.login('AdminMember', 1)
  await app.tap('应急管理')
  await app.tap('情况记录')
  await app.fill('请填写', '居家观察，无不适')
  await app.addPhotos(1)
  await app.tap('提交')
  await app.isTold('请选择走访时间')
  await chooseAsOffered(app, '走访时间')

  // Good for one request only, so the next try meets the lost answer instead. The body is no JSON,
  // and the user must still get a proper message.
  await app.page.route('**/controllog/**', route => route.fulfill({ status: 500, body: '<html>' }), { times: 1 })
  await app.tap('提交')
  await app.isTold('提交失败,请重试!')
  await loseUploadsAnswer(app, '**/controllog/**')
  await app.tap('提交')
  await app.isTold('可以再试一次，但可能产生重复记录')
  // These join the photo that outlived both failures: 1 + 2 = 3, sent as `pictureImagePath0` to
  // `pictureImagePath2`. A single photo goes without a number, and then no header names the field.
  await app.addPhotos(2)
  await tapTwice(app, '提交')
  await app.isTold('提交成功！')
  await expect(cards(app)).toHaveCount(8)

  const record = { recordate: expect.stringMatching(DAY), recordType: '2', situationRecord: '居家观察，无不适' }
  expect(sent).toEqual([
    { ...record, pictureImagePath: 'file', several: null },
    { ...record, pictureImagePath: 'file', several: null },
    { ...record, pictureImagePath0: 'file', pictureImagePath1: 'file', pictureImagePath2: 'file', several: 'pictureImagePath' },
  ])
})

test('a home that could not be loaded says so, and a pull-down brings it', async ({ app }) => {
  await loseRequests(app, '**/riskareareturnpersonnel*', { times: 1 })
  await app.login('ControlResponsiblePerson')
  await expect(app.screen).toContainText('加载失败')
  // A failed request must not read as an empty list.
  await expect(app.screen).not.toContainText('暂无管理对象')
  await app.pullDown()
  await expect(cards(app)).toHaveCount(6)
})

test('a community without emergency control says so, and offers no other try', async ({ app }) => {
  await app.page.route(/shequ\.json/, async route => {
    const config = await (await route.fetch()).text()
    // The rest of the settings stay as the server sent them; only the key is renamed, so the app
    // finds no `emergencyPrefix`.
    await route.fulfill({ contentType: 'application/json', body: config.replaceAll('emergencyPrefix', 'unused') })
  })
  await app.login('ControlResponsiblePerson', 3)
  await expect(app.screen).toContainText('当前社区未开通应急管理！')
  await expect(app.screen.getByText('重新加载')).toHaveCount(0)
})
