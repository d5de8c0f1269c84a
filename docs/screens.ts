// Makes the README's picture from the running demo. The machine needs a Chinese font.
import { expect, test } from '../tests/app'
import { cards, tabBar } from '../tests/helpers/screen'

test('four screens side by side', async ({ app, browser }) => {
  const screens: string[] = []
  // Keeps each picture as a data URL inside its own tag, so that the sheet can show it without
  // fetching anything. The order of the calls is the order from left to right.
  async function shoot() {
    await app.page.waitForTimeout(2500) // answers and pictures have come, short messages have gone
    await expect(app.screen.getByRole('status', { name: '加载中' })).toHaveCount(0)
    screens.push(`<img src="data:image/png;base64,${(await app.page.screenshot()).toString('base64')}">`)
  }

  await app.login('GridMember')
  await shoot()
  await app.tap('我的网格')
  await expect(cards(app)).toHaveCount(10)
  await shoot()
  await app.changeTo('PartyMember')
  await tabBar(app).getByText('服务认领').click()
  await shoot()
  await app.changeTo('CommunitySecretary')
  await tabBar(app).getByText('统计').click()
  await shoot()

  // Four pictures of 300, three gaps of 16 and the padding on both sides fill the width: 1200 + 48
  // + 32 = 1280. A screen of 375 × 740 shrinks to 300 × 592, and with the padding that makes 624.
  const sheet = await browser.newPage({ viewport: { width: 1280, height: 624 }, deviceScaleFactor: 1, isMobile: false })
  await sheet.setContent(`<style>
    body { margin: 0; padding: 16px; display: flex; gap: 16px; background: #d7dee9 }
    img { width: 300px; border-radius: 14px }
  </style>${screens.join('')}`)
  await sheet.screenshot({ path: 'docs/screens.jpg', quality: 82 })
})
