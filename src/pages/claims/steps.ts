/*
 * Holds the confirmations, requests and outcomes for a party member's claim, result and proof. The
 * senders only pass their failures on; the messages stand in `claimed` and `handedIn`, whose
 * `changed` tells other parts of the app by events that their numbers and lists are out of date.
 */
import type { Id } from '@/api/records'
import { partyCompleteTask, partyCompleteTaskFile, partyTask, partyTaskFile, renlinTask } from '@/api/taskcenter'
import { sendWithPhotos } from '@/composables/sendWithPhotos'
import type { Outcome } from '@/composables/useSubmit'
import type { ResultForm } from '@/domain/task/result'
import { ask } from '@/platform/dialog'
import { emit } from '@/platform/events'
import { isUnsure } from '@/units/failure'

// What a party member sends about a task, and what follows from it.

function changed() {
  emit('untodo-number')
  emit('refresh-fwrl')
}

export const claimed: Outcome<unknown> = { done: '认领成功!', failed: '认领失败,请重试!', changed }
export const handedIn: Outcome<unknown> = { done: '任务完成!', failed: '提交失败,请重试!', changed }

export const confirmsClaim = () => ask({
  text: '您正在领取社区公共约定任务，感谢您参与社区公共事务，请您再次确认此任务详情，届时准时参加，'
    + '如不能准时参加系统将扣除当月任务等同时间的积分；如任务1小时=2.5积分。',
  cancel: '我再看看',
  confirm: '确认认领',
  closeMark: true,
})

export const confirmsProof = () => ask({ text: '是否确定提交任务完成结果，提交后将无法修改！' })

const TIME_TO_READ = 1000 // ms

/**
 * A definite failure refreshes the list after a second, so that the message can be read first. The
 * failure is thrown on, or the caller would take the claim for a success.
 */
export async function sendClaim(taskId: Id) {
  try {
    await renlinTask(taskId)
  } catch (failure) {
    // Most likely somebody else was faster. Without an answer, `changed` has the list read anew.
    if (!isUnsure(failure)) setTimeout(() => emit('refresh-fwrl'), TIME_TO_READ)
    throw failure
  }
}

export function sendResult(taskId: Id, form: ResultForm) {
  // The pictures are split off because the variant with files sends them apart from the texts,
  // while the other sends the form whole.
  const { voucherPicturesImagePath, ...texts } = form
  return sendWithPhotos(
    { voucherPicturesImagePath },
    () => partyTask(taskId, form),
    (files, several) => partyTaskFile(taskId, files, texts, several),
  )
}

/**
 * Unlike `sendResult`, this names its two fields, so anything else in the form stays behind.
 */
export const sendProof = (taskId: Id, { processingResults, voucherPicturesImagePath }: ResultForm) => sendWithPhotos(
  { voucherPicturesImagePath },
  () => partyCompleteTask(taskId, { processingResults, voucherPicturesImagePath }),
  (files, several) => partyCompleteTaskFile(taskId, files, { processingResults }, several),
)
