/*
 * Holds the data of the form for publishing a volunteer task: its empty state, the rows to draw
 * and the checks to pass. The rows come in two groups, and the second is built by a function
 * because its scopes and the way to choose one come from the caller. Rows and checks both go by
 * the keys of `TaskForm`.
 */
import type { Id } from '@/api/records'
import type { ProofKind as Proof, VolunteerTaskBody } from '@/api/taskcenter'
import type { Check, FormRow } from '@/composables/useForm'
import { ProofKind } from '@/domain/task/codes'
import { VOLUNTEER_TASK } from '@/domain/task/rules'
import type { Option } from '@/units/options'

/**
 * The completion type may be empty here, as nothing is chosen at first; the body that is sent has
 * no such value.
 */
export type TaskForm = Omit<VolunteerTaskBody, 'taskCompletionType'> & { taskCompletionType: Proof | '' }

/**
 * A function, so that each form gets picture and file arrays of its own.
 */
export const newTask = (): TaskForm => ({
  partiesName: '',
  partiesTel: '',
  partiesAddress: '',
  taskType: VOLUNTEER_TASK,
  specificContent: '',
  pictureImagePath: [],
  tasksPeopleNumber: '',
  taskScope: '',
  taskStartTime: '',
  taskDuration: '',
  gatheredTime: '',
  gatheredAddress: '',
  taskCompletionType: '',
  attachmentFilePath: [],
})

/** All but the pictures must be given. */
const asked = (rows: FormRow<TaskForm>[]) => rows.map(row => ({ ...row, required: true, trim: true }))

export const taskRows = asked([
  { key: 'partiesName', label: '发起单位', kind: 'text' },
  { key: 'partiesTel', label: '联系电话', kind: 'phone', maxlength: 11 },
  { key: 'partiesAddress', label: '任务地址', kind: 'text' },
  { key: 'specificContent', label: '具体内容', kind: 'text' },
])

export const planRows = (scopes: Option<Id>[], chooseScope: () => void) => asked([
  { key: 'gatheredTime', label: '集合日期', timeLabel: '集合时间', kind: 'dateTime', between: ' ' },
  { key: 'gatheredAddress', label: '集合地点', kind: 'text' },
  { key: 'taskScope', label: '征集范围', kind: 'go', options: scopes, go: chooseScope },
  { key: 'taskStartTime', label: '任务开始日期', timeLabel: '任务开始时间', kind: 'dateTime', between: ' ' },
  { key: 'tasksPeopleNumber', label: '所需人数（人）', kind: 'digits', placeholder: '需至少两人参与' },
  { key: 'taskDuration', label: '任务时长（小时）', kind: 'decimal', placeholder: '时长最短为半个小时' },
  { key: 'taskCompletionType', label: '任务完成凭证', kind: 'choice', options: ProofKind },
])

const isGiven = (value: string) => value !== ''
/**
 * Compares lengths only: a full value has 16 characters, while a date still without its time, such
 * as `2024-05-01`, has 10 and fails.
 */
const hasTime = (value: string) => value.length === 'YYYY-MM-DD HH:mm'.length
/**
 * The pattern refuses `2.5` and words, the comparison refuses `0`.
 */
const isHeadcount = (value: string) => /^\d+$/.test(value) && Number(value) >= 1

/**
 * The value is turned into text first, so a numeric scope such as -1 counts as given and only the
 * empty text fails.
 */
const needs = (key: keyof TaskForm, isFilled = isGiven): Check<TaskForm> =>
  ({ key, fails: form => !isFilled(String(form[key])), text: '您所填写的信息不完善，请补充完成后预览' })

/**
 * The order decides which message is seen when several checks fail. A row added to `taskRows` is
 * checked by itself, but one added to `planRows` needs its own line here.
 */
export const checks: Check<TaskForm>[] = [
  {
    key: 'taskCompletionType',
    // An empty number counts as 0 and a word as NaN, so neither is large; they are left to the
    // headcount check below.
    fails: form => Number(form.tasksPeopleNumber) >= 10 && form.taskCompletionType === 1,
    text: '10人以上的大型任务必须要上传凭证',
  },
  ...taskRows.map(({ key }) => needs(key)),
  needs('gatheredTime', hasTime),
  needs('gatheredAddress'),
  needs('taskScope'),
  needs('taskStartTime', hasTime),
  needs('tasksPeopleNumber', isHeadcount),
  needs('taskDuration'),
  needs('taskCompletionType'),
]
