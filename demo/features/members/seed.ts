import type { TaskLogEvent } from '../../../src/api/taskcenter'
import { DONE, FINISHED, taskNumberOf, type Task, type Visit, type Work } from '../../records/work'
import { newestFirst, photo } from '../../seed/desk'
import type { PartyMember, Staff } from '../../seed/staff'
import { idsAfter } from '../../server/ids'
import { daysAgo } from '../../server/time'

type Seeded = Staff & Work
type Records = Pick<Work, 'visits' | 'opinions' | 'tasks'>

/** Gives the first branch a member in every grade and a past, and its first member two tasks with all there can be. */
export function seedMembers(place: Seeded): Records {
  const nextId = idsAfter(place.grids[0]!.id * 2000)
  const past = cycleBefore(place, nextId)
  tellInFull(place, place.partyMembers[0]!)
  return {
    visits: newestFirst('periodOfTime', [...place.visits, ...activitiesOf(place.partyMembers.at(-2)!, 24, nextId), ...past.visits]),
    opinions: [...place.opinions, ...past.opinions],
    tasks: [...place.tasks, ...past.tasks],
  }
}

/** Of somebody who has no households, but comes every few days. */
const activitiesOf = ({ userId }: PartyMember, count: number, nextId: () => number) =>
  Array.from({ length: count }, (_, i): Visit => ({
    id: nextId(), userId, residentsId: -1, visitWay: 6, periodOfTime: daysAgo(1 + i * 5), visitContent: '社区活动/会议', comment: '',
    visitImagePath: [photo(`activity-${i}`)], isTrue: true, reply: null,
  }))

/** Some of the second member's work once more, on a day of the cycle before this one. */
function cycleBefore({ partyMembers, cycles, visits, opinions, tasks }: Seeded, nextId: () => number): Records {
  const { userId } = partyMembers[1]!
  const day = `${cycles[1]!.endTime.slice(0, 8)}10`
  const again = <Row>(record: Row) =>
    ({ ...JSON.parse(JSON.stringify(record).replace(/\d{4}-\d\d-\d\d(?=T)/g, day)) as Row, id: nextId() })
  const taskAgain = (task: Task) => {
    const copy = again(task)
    return { ...copy, taskNumber: taskNumberOf(day, copy.id) }
  }

  const opinion = opinions.find(one => one.userId === userId && one.taskStatus === DONE)!
  const handled = taskAgain(tasks.find(task => task.id === opinion.taskCenterId)!)
  const service = taskAgain(tasks.find(task => task.taskStatus === FINISHED && task.tasksPeopleNumber! > 1)!)
  return {
    visits: visits.filter(one => one.userId === userId).slice(0, 4).map(again),
    opinions: [{ ...again(opinion), taskCenterId: handled.id, taskNumber: handled.taskNumber }],
    tasks: [handled, service],
  }
}

const everyStep: [time: string, event: TaskLogEvent][] =
  [['16:40', '完成任务'], ['14:45', '催办任务'], ['11:20', '催办任务'], ['10:10', '认领任务'], ['10:05', '接受任务']]

/** The member's oldest handled opinion and a finished service get every step by the member, a photo and ratings. */
function tellInFull({ opinions, tasks }: Seeded, { userId }: PartyMember) {
  const opinion = opinions.findLast(one => one.userId === userId && one.taskStatus === DONE)!
  const handled = tasks.find(task => task.id === opinion.taskCenterId)!
  const service = tasks.find(({ taskStatus, tasksPeopleNumber, participants }) =>
    taskStatus === FINISHED && tasksPeopleNumber === 1 && participants[0]!.userId === userId)!

  for (const task of [handled, service]) {
    const day = task.createDate.slice(0, 10)
    task.pictureImagePath = [photo(`task-${task.id}`)]
    task.history = everyStep.map(([time, processingResults]) => ({ userId, processingResults, dateTime: `${day}T${time}:00` }))
  }
  opinion.pictureImagePath = handled.pictureImagePath
}
