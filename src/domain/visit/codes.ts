import type { VisitWay as Code } from '@/api/logs'
import type { Option } from '@/units/options'

/** In place of a household: the community as a whole. */
export const COMMUNITY = { residentsId: -1, name: '社区' } as const

export const COMMUNITY_ACTIVITY = 6

interface Way extends Option<Code> {
  /** Names its colours among the tokens. */
  colour: 'blue' | 'orange' | 'green' | 'mauve' | 'rose'
}

export const VisitWay: readonly Way[] = [
  { value: 0, text: '空', colour: 'blue' },
  { value: 1, text: '上门走访', colour: 'orange' },
  { value: 2, text: '电话走访', colour: 'green' },
  { value: 3, text: '其他方式', colour: 'mauve' },
  { value: 4, text: '线上走访', colour: 'rose' },
  { value: 5, text: '线下走访', colour: 'green' },
  { value: COMMUNITY_ACTIVITY, text: '社区活动', colour: 'mauve' },
]

export const wayOf = (code?: Code) => VisitWay.find(way => way.value === code)
