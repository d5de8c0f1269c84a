/*
 * Decides from one record what the staff's screen shows, without asking the server itself: kind,
 * headcount and status turn sections on or leave them false. `ratings` only carries the call, for
 * whoever draws the view to make.
 */
import { pingjiaContent, type TaskRecord } from '@/api/taskcenter'
import {
  State, hasReached, isCommunityAffair, isDone, isForSeveral, isMeeting, isVolunteerTask, mayHaveReason,
} from '../rules'
import { factsOf } from './facts'
import type { DetailView } from './view'

/** All there is to know of a task, as the staff sees it. */
export function fullView(task: TaskRecord): DetailView {
  const fact = factsOf(task)
  const several = isForSeveral(task)
  const meeting = isMeeting(task)
  const affair = isCommunityAffair(task)
  // True from 20 up. Below that, say at 3 or 15, a one-person task that is no meeting still gets
  // its `handlers` object, with name and phone off.
  const hasHandler = hasReached(task, State.inHand) && !affair
  return {
    taskId: task.id,
    facts: [
      ...meeting || (isVolunteerTask(task) && several) ? fact.unit : fact.resident,
      fact.source,
      fact.type,
      meeting ? fact.branch : !affair && fact.scope,
      fact.content,
    ],
    plan: [fact.start, fact.duration, several && fact.planned],
    timeline: {
      // when one of several people claimed or finished says little about the task
      steps: several
        ? ['created', 'accepted', 'urged', 'pushed', 'rejected', 'completedOnRecord']
        : ['created', 'accepted', 'claimed', 'urged', 'pushed', 'rejected', 'completed'],
    },
    people: {
      claimers: several,
      meeting,
      handlers: !several && !meeting && { name: hasHandler, phone: hasHandler, reason: mayHaveReason(task) },
    },
    ratings: isDone(task) && !meeting && !affair && { ask: pingjiaContent },
  }
}
