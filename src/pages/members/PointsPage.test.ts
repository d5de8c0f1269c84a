/*
 * Mounts the points page on an element outside the document, with its requests, pickers and
 * navigation replaced. Each request for points waits in `asked` until a test answers or fails it,
 * so the tests decide in which order answers arrive.
 */
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { createApp } from 'vue'
import type { UserRecord } from '@/api/session'
import type { MemberPoints } from '@/api/statistics'
import { open } from '@/platform/pages'
import { pickOne } from '@/platform/pickers'
import { storage } from '@/platform/storage'
import PointsPage from './PointsPage.vue'

/**
 * Vitest lifts `vi.mock` above the imports, so what a factory uses is lifted with it.
 */
const asked = vi.hoisted(() => [] as { query: object; answer(rows: MemberPoints[]): void; fail(): void }[])

vi.mock('@/api/statistics', () => ({
  PartyRank: (_: unknown, query: object) => new Promise((answer, fail) => asked.push({ query, answer, fail })),
}))
// The stored user has id 1, so the own branch is the second one, 5, which the expected queries
// carry.
vi.mock('@/api/organisation', () => ({
  PartyBranch: async () => ({ data: [{ id: 4, userId: 2 }, { id: 5, userId: 1 }] }),
  PartyGroup: async () => [{ id: 8, partyGroups: '一组' }],
  CurrentCycle: async () => ({ id: 3 }),
  CycleList: async () => [{ id: 3 }, { id: 2 }, { id: 1 }],
}))
vi.mock('@/platform/page', () => ({ usePage: () => ({ edition: 'v3', scrollTo() {} }) }))
vi.mock('@/platform/pages')
vi.mock('@/platform/pickers')

const screen = document.createElement('div')
/**
 * A timer's turn comes after the promise callbacks already queued, so the page has taken in an
 * answer by then.
 */
const settled = () => new Promise(turn => setTimeout(turn))
const row = (name: string, points: number, id = 1): MemberPoints => ({ item1: name, item2: '一组', item3: points, item4: id })
const rows = () => [...screen.querySelectorAll('li')].map(line => line.textContent)

async function tap(words: string) {
  [...screen.querySelectorAll('button')].find(one => (one.getAttribute('aria-label') ?? one.textContent!).includes(words))!.click()
  await settled()
}

/**
 * The value is queued before the tap, because the click itself opens the picker.
 */
async function pick(label: string, value: number) {
  vi.mocked(pickOne).mockResolvedValueOnce(value)
  await tap(label)
}

beforeEach(async () => {
  // Emptied in place, since the mock keeps pushing to this same array.
  asked.length = 0
  storage.set('user', { id: 1, role: { tag: 'PartyBranch' } } as UserRecord)
  const app = createApp(PointsPage)
  app.mount(screen)
  onTestFinished(() => app.unmount())
  await settled()
})

test('members stand in their grade once the answer is there, and open by their member id', async () => {
  expect(screen.textContent).not.toContain('暂无积分')
  asked[0]!.answer([row('甲', 31), row('乙', 20, 2), row('乙', 20, 2), row('乙', 20, 3), row('丙', -1)])
  await settled()
  // Member 2 came twice and stands once, while member 3 stays despite the same name and points; 31
  // and -1 fall into other grades.
  expect(rows()).toEqual(['1乙一组20', '2乙一组20'])
  await tap('2乙')
  expect(open).toHaveBeenCalledWith('/v3/partylist/partydetail', { id: 3, tiaozhuan: 'partybranch' })
  await tap('差')
  expect(screen.textContent).toContain('暂无积分等级为差的党员！')
  // Changing the grade sorts the rows at hand and asks nothing anew.
  expect(asked).toHaveLength(1)
})

test('only rows of the last choice are ever shown', async () => {
  asked[0]!.answer([row('甲', 10)])
  await pick('周期', 2)
  expect(rows()).toEqual([])
  await pick('周期', 1)
  // The later choice is answered first; the answer to the earlier one, coming after it, must not
  // replace its rows.
  asked[2]!.answer([row('丙', 10)])
  asked[1]!.answer([row('乙', 10)])
  await settled()
  expect(rows()).toEqual(['1丙一组10'])

  await pick('党小组', 8)
  asked[3]!.fail()
  await settled()
  expect(rows()).toEqual([])
  await tap('重新加载')
  // The group is 0 until one is picked, picking it keeps the cycle, and loading again repeats the
  // failed query.
  expect(asked.map(one => one.query)).toEqual(
    [[3, 0], [2, 0], [1, 0], [1, 8], [1, 8]].map(([PId, PartyGroupId]) => ({ id: 5, PId, PartyGroupId })))
})
