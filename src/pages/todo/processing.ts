/*
 * Sends a grid member's step on a task, and derives from a task what its page shows. `sendStep`
 * hands `sendWithPhotos` two ways to send: the body as it is, or files beside the texts.
 * `gridView` asks the task's rules which parts apply; one that doesn't is false.
 */
import type { Id } from '@/api/records'
import { gridTask, gridTaskFile, pingjiaContent, type GridProcessingBody, type TaskRecord } from '@/api/taskcenter'
import { sendWithPhotos } from '@/composables/sendWithPhotos'
import { factsOf } from '@/domain/task/detail/facts'
import type { DetailView } from '@/domain/task/detail/view'
import { isForSeveral, isMeeting, mayHaveReason } from '@/domain/task/rules'

/** The steps by which a task is given away; each needs a reason. */
export const handOvers = [{ text: '驳回', value: 1 }, { text: '推送', value: 2 }] as const
/**
 * Must differ from the values in `handOvers`, as all of them travel as `processingType`.
 */
export const SUBMIT = 3

/** Every step carries all that was entered. */
export function sendStep(taskId: Id, body: GridProcessingBody) {
  // Taken out so that the photos' paths don't travel among the form's texts.
  const { voucherPicturesImagePath, ...texts } = body
  return sendWithPhotos(
    { voucherPicturesImagePath },
    () => gridTask(taskId, body),
    (files, several) => gridTaskFile(taskId, files, texts, several),
  )
}

/** A task as the grid member sees it. */
export function gridView(task: TaskRecord, isSettled: boolean): DetailView {
  const fact = factsOf(task)
  // A task for several shows what is planned in place of the timeline.
  const several = isForSeveral(task)
  // A meeting shows neither handlers nor ratings, even when it is settled.
  const showsOutcome = isSettled && !isMeeting(task)
  return {
    taskId: task.id,
    facts: [...fact.party('服务对象', '当事人住址'), fact.type, fact.content, several && fact.planned],
    timeline: !several && {
      steps: ['created', 'claimed', 'accepted', 'urged', 'pushed', 'rejected', ...isSettled ? ['completedInHistory'] as const : []],
    },
    people: showsOutcome && { handlers: { name: true, firstOnly: true, reason: mayHaveReason(task) } },
    ratings: showsOutcome && { ask: pingjiaContent, residents: '居民综合' },
  }
}
