/*
 * Checks which page `openVariant` opens for each answer, and that a late answer disturbs nobody.
 * Each case runs twice: first the user moves on before the answer, then stays.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { open, relaunch, topPage } from '@/platform/pages'
import { notice, showLoading } from '@/platform/toast'
import { openVariant } from './open'

/**
 * Hoisted together with the mock below, whose factory would otherwise use the function before it
 * exists.
 */
const { checkIfContainsPrefix } = vi.hoisted(() => ({ checkIfContainsPrefix: vi.fn<() => Promise<boolean>>() }))

vi.mock('@/routes', () => ({ findRoute: (path: string) => ({ path, page: async () => ({ default: {} }) }) }))
vi.mock('./minyi', () => ({ checkIfContainsPrefix }))

const shown = () => [topPage.value!.route.path, notice.text, notice.loading]

beforeEach(() => relaunch('list'))

test.each([
  ['the newer one', async () => true, ['/v2/form', '', '']],
  ['the older one', async () => false, ['/v2/form2', '', '']],
  ['neither', () => Promise.reject({}), ['list', '获取失败,请重试!', '']],
])('of two variants opens %s, as the server says, and none for who has gone elsewhere', async (_, answer, outcome) => {
  // The 20 ms leave time to open another page before the answer comes.
  checkIfContainsPrefix.mockImplementation(() => new Promise(resolve => { setTimeout(resolve, 20) }).then(answer))
  const given = openVariant('v2', 'form', {})
  await open('other')
  showLoading('提交中')
  await given
  // The loading words set by the other page must survive the late answer.
  expect(shown()).toEqual(['other', '', '提交中'])

  await relaunch('list')
  await openVariant('v2', 'form', {})
  expect(shown()).toEqual(outcome)
})
