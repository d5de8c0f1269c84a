// The two kinds of people whose work the staff compares.
import type { StatisticsTuple } from '@/api/records'
import type { PeopleTaskQuery } from '@/api/statistics'
import type { Column } from '@/components/charts/ColumnChart.vue'
import type { Scale } from '@/components/charts/scale'
import { toPercent } from '@/units/function'
import { rounded } from '@/units/number'
import type { Option } from '@/units/options'

export const PARTY_MEMBERS = 1
export const GRID_MEMBERS = 2

export interface Workers extends Option<PeopleTaskQuery['Worker']> {
  title: string
  /** What a column measures, and the field that holds it. */
  measure: string
  field: 'item2' | 'item3'
  write(value: number): string
  scale: Scale
}

export const workers: Workers[] = [
  {
    value: PARTY_MEMBERS, text: '党员', title: '党员到访服务统计', measure: '得分', field: 'item3',
    write: points => String(rounded(points)), scale: { bottom: 0, top: 20, step: 5 },
  },
  {
    value: GRID_MEMBERS, text: '网格员', title: '重点人员遍访率统计', measure: '遍访率', field: 'item2',
    write: rate => toPercent(rate) || '0%', scale: { bottom: 0, top: 1, step: 0.25 },
  },
]

const totals = ['总完成率', '总办结率']

function colourOf(points: number) {
  if (points >= 20) return '#2aa71a'
  return points >= 10 ? '#20a8d8' : '#d44839'
}

/** What a column says when it is touched. Some rows have no name. */
export const tipOf = (name: string | null, measure: string, figure: string | number) => `${name ?? ''} ${measure}: ${figure}`.trim()

/** The server tells the lowest first. */
export const columnsOf = (rows: StatisticsTuple[], { measure, field, write }: Workers): Column[] => rows
  .filter(row => !totals.includes(row.item1))
  .reverse()
  .map(row => {
    const value = row[field] ?? 0
    return { name: row.item1, value, colour: colourOf(rounded(row.item3)), tip: tipOf(row.item1, measure, write(value)) }
  })
