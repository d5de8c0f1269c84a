/*
 * Builds the path of every tile for each pairing of role and edition and expects a page behind it.
 */
import { expect, test } from 'vitest'
import { roleTags } from '@/api/session'
import { findRoute } from '@/routes'
import { allEditions, editionFor } from '@/units/edition'
import { branchMenu, tilesOf } from './tiles'

test('every tile leads to a page of its edition', () => {
  const paths = roleTags.flatMap(role => allEditions.flatMap(edition =>
    [...tilesOf(role, edition), ...branchMenu].flatMap(({ route }) => route ? `/${editionFor(role, edition)}/${route}` : [])))
  // An empty list would pass the next check unnoticed.
  expect(paths.length).toBeGreaterThan(200)
  expect(paths.filter(path => !findRoute(path))).toEqual([])
})
