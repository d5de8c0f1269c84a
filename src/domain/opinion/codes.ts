import type { AppealType as Appeal } from '@/api/logs'
import { byCode, textOf, type Option } from '@/units/options'
import { TaskType } from '../task/codes'

// The codes in records of opinions; those that they share with tasks stand in `task/codes`.

/** The server wants these codes as texts. */
export const AppealType: Option<Appeal>[] = [
  { text: '咨询', value: '1' }, { text: '求助', value: '2' }, { text: '投诉', value: '3' }, { text: '建议', value: '4' },
]

/** What a list can be narrowed to; 0 asks for every stage. */
export const StageFilter = byCode({ 0: '全部', 1: '待审核', 20: '处理中', 30: '已办结', 40: '已忽略' })

/** As the extended page names them. */
export const OpinionStatus = byCode({ 1: '待审核', 20: '办理中', 30: '已办结', 40: '已忽略' })

/** An opinion has the type 0 until it is taken up. */
export const typeText = (taskType: number) => (taskType === 0 ? '无' : textOf(TaskType, taskType))
