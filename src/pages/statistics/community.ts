// What the staff's charts make of the community's figures.
import type { StatisticsTuple } from '@/api/records'
import type { CommunityCounters, MonthNeed } from '@/api/statistics'
import type { Column } from '@/components/charts/ColumnChart.vue'
import type { Point } from '@/components/charts/LineChart.vue'
import type { Scale } from '@/components/charts/scale'
import type { Slice } from '@/components/charts/wedges'
import { rounded } from '@/units/number'

export const counters: Record<keyof CommunityCounters, string> = {
  permanentResident: '居民人数',
  villager: '村民人数',
  keypersonnel: '重点人员',
  household: '住户',
  store: '门店',
  gridMember: '网格员',
  partyMember: '党员',
  partyBranch: '党支部',
}

// This month's demands

/** What the server doesn't tell is not 0. */
const isTold = ({ value }: { value: unknown }) => value != null

export const progressOf = ({ finishedTask, notFinishedTask }: MonthNeed): Slice[] => [
  { name: '已办结', value: finishedTask, colour: '#1a81ec' },
  { name: '待办结', value: notFinishedTask, colour: '#ffc750' },
].filter(isTold)

export const sourcesOf = ({ peopleTask, partyTask, otherTask }: MonthNeed): Column[] => [
  { name: '群众', value: peopleTask, colour: '#20a8d8' },
  { name: '党员', value: partyTask, colour: '#d44839' },
  { name: '其他', value: otherTask, colour: '#4876b4' },
].filter(isTold).map(column => ({ ...column, tip: `${column.name} ${column.value}` }))

export const sourceScale: Scale = { bottom: 0, top: 50, step: 10 }

// The service score

export const months = Array.from({ length: 12 }, (_, i) => `${i + 1}月`)

export const scorePointsOf = (rows: { score: number | null }[]): Point[] => rows.slice(0, months.length)
  .flatMap(({ score }, at) => score == null ? [] : { at, value: score, tip: `${months[at]}: ${rounded(score)} 分` })

export const scoreScaleOf = (points: Point[]): Scale =>
  points.some(point => point.value < 70) ? { bottom: 0, top: 100, step: 20 } : { bottom: 70, top: 100, step: 5 }

// The grids' ratings

/** The outer ring first. */
export const ratings = [
  { name: '服务质量', field: 'item2', colour: '#1b81e5' },
  { name: '服务效率', field: 'item4', colour: '#16c0dc' },
  { name: '服务态度', field: 'item3', colour: '#f0346e' },
] as const

/**
 * The worst rating is one star, so 0 means that nobody has rated, and nobody has complained. So does a text that is no
 * figure, such as the average "NaN".
 */
export const gaugeOf = (grid: StatisticsTuple) => ({
  caption: grid.item1,
  rings: ratings.map(({ name, field, colour }) => ({ name, colour, value: Number(grid[field]) || 100 })),
})
