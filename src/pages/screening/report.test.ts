/*
 * Checks together what the form refuses and what it sends, since both rest on the same choice of
 * entries. Each case gives a finding, the entries and either the expected models or `refused`.
 */
import { expect, test } from 'vitest'
import { lacksHousehold, newEntry, recordOf, type Entry, type ReportForm } from './report'

const households = [{ id: 1, name: '王秀兰' }, { id: 2, name: '刘建国' }]
const fever = { residentsId: 2, visitContent: '发烧' }
const wordless = { residentsId: 1, visitContent: '' }
/**
 * A text without a household: it blocks an abnormal report, but does no harm while the finding
 * hides it.
 */
const nameless = { residentsId: '', visitContent: '漏水' }

test.each<[string, ReportForm['finding'], Entry[], object[] | 'refused']>([
  ['all is well', '全部正常', [newEntry()], []],
  ['hidden entries stay at home', '全部正常', [fever, nameless], []],
  ['no household at all', '异常填报', [newEntry(), newEntry()], 'refused'],
  ['a text without its household', '异常填报', [fever, nameless], 'refused'],
  ['blank entries beside a filled one', '异常填报', [newEntry(), fever, { ...nameless, visitContent: ' \n' }], [
    { ...fever, residentsName: '刘建国' },
  ]],
  ['a household needs no text; the order is that of the form', '异常填报', [fever, wordless], [
    { ...fever, residentsName: '刘建国' }, { ...wordless, residentsName: '王秀兰' },
  ]],
])('%s', (_, finding, entries, sent) => {
  const form = { finding, entries }
  // `recordOf` runs only on a form that isn't refused, for it looks up each household's name and
  // would throw on an entry without one.
  expect(lacksHousehold(form) ? 'refused' : recordOf(form, households)).toEqual(sent === 'refused'
    ? sent
    : { normalAbnormal: finding === '全部正常', abnormalHouseholdInspectionRecordsAddModels: sent })
})
