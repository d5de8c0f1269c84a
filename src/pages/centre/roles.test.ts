/*
 * Follows a route and an edition to the centre's directory, and from there to the menu and the
 * scanner; the login page hangs on the edition alone.
 */
import { expect, test } from 'vitest'
import type { Edition } from '@/units/edition'
import { directoryOf, loginPageOf, menuOf, scannerOf } from './roles'

const WORKBENCH = '/pages/index/workbench'
const PAGE = '/pages/work/index'

// In the last row the route outweighs the edition: 'pages' brings back the removal list and takes
// the decision from the administrator, yet the login stays that of v2.
test.each<[route: string, edition: Edition, directory: string, login: string, hasRemoved: boolean, adminDecides: boolean]>([
  [WORKBENCH, 'v1', 'v1', 'city', true, false],
  [WORKBENCH, 'v2', 'v2', 'temporary', false, true],
  [WORKBENCH, 'v3', 'v3', 'city', true, false],
  [WORKBENCH, 'v4', 'v3', 'city', true, false],
  [PAGE, 'v2', 'pages', 'temporary', true, false],
])('%s in %s', (route, edition, directory, login, hasRemoved, adminDecides) => {
  const found = directoryOf(route, edition)
  expect(found).toBe(directory)
  expect(loginPageOf(edition)).toBe(`/pages/login/${login}`)
  expect(menuOf('GridMember', found).some(row => row.text === '移除人员列表')).toBe(hasRemoved)
  expect(scannerOf('AdminMember', found)!.decides).toBe(adminDecides)
  expect(scannerOf('CommunitySecretary', found)!.decides).toBe(true)
})
