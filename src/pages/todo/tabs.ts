import { State } from '@/domain/task/rules'

/** The tabs of the grid member's tasks, each with the state that it lists. `TabCur` is a position in here. */
export const tabs = [
  { name: '处理中', state: State.inHand },
  { name: '已办结', state: State.done },
  { name: '驳回中', state: State.sentBack },
  { name: '推送中', state: State.sentOn },
] as const

export const IN_HAND_TAB = 0
export const DONE_TAB = 1
