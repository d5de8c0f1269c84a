import type { Id } from '@/api/records'
import {
  completeVolunteerTask, completeVolunteerUploadTask, taskResult, type TaskRecord, type TaskResultRecord,
} from '@/api/taskcenter'
import { sendWithPhotos } from '@/composables/sendWithPhotos'
import type { ResultForm } from '@/domain/task/result'
import { needsCommunityProof, needsMembersProof } from '@/domain/task/rules'

export const CLAIMERS_FAILED = '获取任务认领人员失败，请重试！'

/** A result without a name takes no part in the close-out. */
export const claimersOf = async (taskId: Id) => (await taskResult(taskId)).filter(one => one.userName)

/** With a description and a picture the proof will do; without them it needs at least the result, and is then thin. */
export function judgeProof(task: TaskRecord, form: ResultForm) {
  if (!needsCommunityProof(task) || (form.comment && form.voucherPicturesImagePath.length)) return 'enough'
  return form.processingResults ? 'thin' : 'missing'
}

/** Those of these people who still owe their pictures. */
export const owingProof = (task: TaskRecord, people: TaskResultRecord[]) =>
  (needsMembersProof(task) ? people.filter(one => !one.voucherPicturesImagePath?.length) : [])

export function sendCloseOut(task: TaskRecord, userId: Id[], form: ResultForm) {
  if (!needsCommunityProof(task)) return completeVolunteerTask(task.id, { userId })
  const { voucherPicturesImagePath, ...texts } = form
  return sendWithPhotos(
    { voucherPicturesImagePath },
    () => completeVolunteerTask(task.id, { userId, ...form }),
    (files, several) => completeVolunteerUploadTask(task.id, files, { userId: JSON.stringify(userId), ...texts }, several),
  )
}
