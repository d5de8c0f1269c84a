// What the two forms of a meeting hold, refuse and send. They keep persons; only the requests have bare ids.
import {
  addDiscussion, confirmDiscussion, confirmDiscussionFile, type ChosenPerson, type MeetingArrangement, type MeetingClosing,
  type TaskRecord,
} from '@/api/taskcenter'
import { sendWithPhotos } from '@/composables/sendWithPhotos'
import type { Check } from '@/composables/useForm'
import { emit } from '@/platform/events'

/**
 * Both omitted fields are filled in by `sendArranging`: the task's id, and the ids of the persons
 * held here.
 */
export type Arranging = Omit<MeetingArrangement, 'taskCenterId' | 'personnel'> & { personnel: ChosenPerson[] }

export type Closing = Omit<MeetingClosing, 'personnel' | 'executive'> & {
  personnel: ChosenPerson[]
  executive: ChosenPerson[]
  /** Something was decided that has to be carried out. */
  needsExecution: 0 | 1
}

/**
 * The pattern is 16 characters long, so an empty time fails, and so does a day without its hour,
 * which has 10.
 */
export const arrangingChecks: Check<Arranging>[] = [
  { key: 'time', fails: form => form.time.length < 'YYYY-MM-DDTHH:mm'.length, text: '请将参会日期时间选择完整 !' },
  { key: 'address', fails: form => !form.address, text: '请填写会议地址!' },
  { key: 'content', fails: form => !form.content, text: '请填写会议内容!' },
  { key: 'personnel', fails: form => !form.personnel.length, text: '请选择议事人员!' },
]

/**
 * The last two count only while `needsExecution` is 1; with 0, a closing passes without executives
 * and without a processing result.
 */
export const closingChecks: Check<Closing>[] = [
  { key: 'results', fails: form => !form.results, text: '请填写会议纪要!' },
  { key: 'personnel', fails: form => !form.personnel.length, text: '请确认议事人员!' },
  { key: 'executive', fails: form => !!form.needsExecution && !form.executive.length, text: '请确认执行人员!' },
  { key: 'processingResults', fails: form => !!form.needsExecution && !form.processingResults, text: '请填写处理结果!' },
]

export const namesIn = (people: ChosenPerson[]) => people.map(one => one.name).join('、')
const idsOf = (people: ChosenPerson[]) => people.map(one => one.userId)

/**
 * `personnel` has to follow the spread: the ids then replace the persons that `form` brings under
 * the same key.
 */
export const sendArranging = (task: TaskRecord, form: Arranging) =>
  addDiscussion({ taskCenterId: Number(task.id), ...form, personnel: idsOf(form.personnel) })

export function sendClosing(task: TaskRecord, form: Closing) {
  const id = task.meetingDetailsId! // every arranged meeting has one
  // Picked one by one, so that `needsExecution`, which `closingChecks` reads, stays out of both
  // requests.
  const { results, processingResults, pictureImagePath } = form
  const personnel = idsOf(form.personnel)
  const executive = idsOf(form.executive)
  // The request with files takes the id lists as JSON texts, the one without takes them as arrays:
  // for the ids 3 and 1, "[3,1]" against [3, 1].
  const asTexts = { personnel: JSON.stringify(personnel), executive: JSON.stringify(executive) }
  return sendWithPhotos(
    { pictureImagePath },
    () => confirmDiscussion(id, id, { results, personnel, executive, processingResults, pictureImagePath }),
    (files, several) => confirmDiscussionFile(id, id, { results, ...asTexts, processingResults }, files, several),
  )
}

/** Has the list beneath and the badge follow. */
export function meetingChanged() {
  emit('untodo-partybranch')
  emit('refresh-zbys')
}
