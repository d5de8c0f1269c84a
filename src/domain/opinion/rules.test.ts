/*
 * Runs a table of opinion records through the three permission checks and compares the joined
 * names of those that pass, so a row fails on an extra right as well as on a missing one.
 */
import { expect, test } from 'vitest'
import { withFigures } from '@/api/answers'
import type { OpinionRecord } from '@/api/opinion'
import { mayBeDeleted, mayBeRated, mayBeUrged } from './rules'

test.each<[record: object, offered: string]>([
  [{ taskStatus: 1, taskCenterId: null }, 'delete'],
  [{ taskStatus: '1' }, 'delete'],
  [{ taskStatus: 20 }, 'urge'],
  [{ taskStatus: 20, taskCenterId: '' }, ''],
  [{ taskStatus: 30, taskCenterId: null }, ''],
  [{ taskStatus: 30, taskType: 20 }, 'rate'],
  [{ taskStatus: 40 }, ''],
  ...[4, 6, '7'].flatMap(taskType => [20, 30].map((taskStatus): [object, string] => [{ taskStatus, taskType }, ''])),
  ...[false, 0, '0'].map((rated): [object, string] => [{ taskStatus: 30, partyMemberIsEvaluation: rated }, 'rate']),
  ...[true, 1, null, undefined, ''].map((rated): [object, string] => [{ taskStatus: 30, partyMemberIsEvaluation: rated }, '']),
])('%o offers "%s"', (record, offered) => {
  // The record is spread last, so a key that a row names replaces the default even when its value
  // is null or undefined.
  const opinion = withFigures({ taskCenterId: 7, taskType: 1, partyMemberIsEvaluation: false, ...record }) as OpinionRecord
  expect([mayBeDeleted(opinion) && 'delete', mayBeUrged(opinion) && 'urge', mayBeRated(opinion) && 'rate'].filter(Boolean).join())
    .toBe(offered)
})
