import type { InitiationType as Initiator, ProofKind as Proof } from '@/api/taskcenter'
import { byCode, byPosition, type Option } from '@/units/options'

// The codes in records of tasks; `textOf` names one.

export const TaskType = byCode({
  0: '空', 1: '便民服务', 2: '政务服务', 3: '重点人员服务', 4: '志愿者服务', 5: '信息更新', 6: '支部议事', 7: '社区事务', 8: '保障服务',
  9: '网格服务', 10: '社会服务', 20: '居民志愿者服务',
})

export const TaskSource = byPosition(['空', '民意', '社区组织'])

/** Who has rated a task, or brought in an opinion. */
export const InitiationType = byPosition(['空', '居民', '党员', '社区']) as Option<Initiator>[]

export const ProofKind = byCode({ 1: '无需上传凭证', 2: '需党员上传凭证', 3: '需社区上传凭证' }) as Option<Proof>[]

/** Name and colour of each state; one that is missing has no tag. */
export type StateNames = Partial<Record<number, { text: string; kind: 'waiting' | 'running' | 'done' | 'refused' }>>

export const TaskStatus: StateNames = {
  0: { text: '暂未处理', kind: 'waiting' },
  1: { text: '待审核', kind: 'waiting' },
  2: { text: '已审核', kind: 'done' },
  3: { text: '待分配', kind: 'waiting' },
  4: { text: '已分配', kind: 'done' },
  7: { text: '驳回中', kind: 'running' },
  8: { text: '推送中', kind: 'running' },
  9: { text: '已驳回', kind: 'refused' },
  20: { text: '处理中', kind: 'running' },
  30: { text: '已办结', kind: 'done' },
  35: { text: '已完结', kind: 'done' },
  40: { text: '已忽略', kind: 'refused' },
}

/** In lists of volunteer tasks, what is done still waits for its rating. */
export const VolunteerStatus: StateNames = { ...TaskStatus, 30: { text: '待评价', kind: 'waiting' } }

/** What a list can be narrowed to; 0 asks for every state. */
export const StateFilter = byCode({ 0: '全部', 3: '待分配', 20: '处理中', 30: '已办结' })
export const VolunteerStateFilter = byCode({ 0: '全部', 3: '待分配', 20: '处理中', 30: '待评价', 35: '已完结' })

/** The scope of a task that is not limited to a grid. */
export const WHOLE_COMMUNITY: Option<number> = { text: '全社区', value: -1 }
