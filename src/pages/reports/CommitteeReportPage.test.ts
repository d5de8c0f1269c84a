/*
 * Mounts the real page with its requests and its month picker mocked, and follows it from the
 * month it opens on through two picked ones. The answer depends on the month: December 2023 has a
 * report, November has none and October fails.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { createApp } from 'vue'
import { getCommitteepdf } from '@/api/statistics'
import { pickMonth } from '@/platform/pickers'
import CommitteeReportPage from './CommitteeReportPage.vue'

vi.mock('@/api/statistics', () => ({ getCommitteepdf: vi.fn() }))
vi.mock('@/platform/pickers', () => ({ pickMonth: vi.fn() }))

test('the page opens on last month, offers none after it, and shows no report under another month', async () => {
  // Half past midnight on New Year's Day: last month lies in another year, and where local time is
  // ahead of UTC, a month reckoned in UTC would come out as 2023-11. Only the date is faked, so
  // polling still works.
  vi.setSystemTime(new Date(2024, 0, 1, 0, 30))
  vi.mocked(getCommitteepdf).mockImplementation(async ({ Time }) => {
    if (Time === '2023-10') throw { statusCode: 500 }
    return { name: `月报${Time}`, monthlyReportImagePath: Time === '2023-12' ? '/a/b/c/d.pdf' : null }
  })
  const screen = document.createElement('div')
  const app = createApp(CommitteeReportPage)
  app.mount(screen)
  // Runs after a failed expectation too, so the faked date can't leak into other tests.
  onTestFinished(() => {
    app.unmount()
    vi.useRealTimers()
  })
  await expect.poll(() => screen.textContent).toContain('月报2023-12.PDF')

  for (const [month, says] of [['2023-10', '加载失败'], ['2023-11', '暂未查询到报表']]) {
    vi.mocked(pickMonth).mockResolvedValue(month)
    screen.querySelector('button')!.click()
    await expect.poll(() => screen.textContent).toContain(says)
    expect(screen.textContent).not.toContain('.PDF')
  }
  // The second pick started from October, so a month stays chosen even when its report failed to
  // load.
  expect(pickMonth).toHaveBeenLastCalledWith({ value: '2023-10', max: '2023-12' })
})
