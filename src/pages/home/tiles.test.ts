import { expect, test } from 'vitest'
import { roleTags } from '@/api/session'
import { findRoute } from '@/routes'
import { editionFor } from '@/units/edition'
import { branchMenu, tilesOf } from './tiles'

const editions = ['v1', 'v2', 'v3', 'v4'] as const

test('every tile leads to a page of its edition', () => {
  const paths = roleTags.flatMap(role => editions.flatMap(edition =>
    [...tilesOf(role, edition), ...branchMenu].flatMap(({ route }) => route ? `/${editionFor(role, edition)}/${route}` : [])))
  expect(paths.length).toBeGreaterThan(200)
  expect(paths.filter(path => !findRoute(path))).toEqual([])
})
