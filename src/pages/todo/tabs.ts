/** The tabs of the grid member's tasks, each with the state that it lists. `TabCur` is a position in here. */
export const tabs = [
  { name: '处理中', state: 20 },
  { name: '已办结', state: 30 },
  { name: '驳回中', state: 7 },
  { name: '推送中', state: 8 },
] as const

export const IN_HAND_TAB = 0
export const DONE_TAB = 1
