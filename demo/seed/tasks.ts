/*
 * Builds the task list of a demo community: tasks grown out of opinions, volunteer tasks, branch
 * meetings, community affairs and a backlog for the first grid. The builders other than the one
 * for opinions expand short tables of stages into full records. They share one desk, whose ids and
 * dice are used up as they go, so the order of calls decides which numbers a task gets. Tasks in a
 * grid member's hands are put together in one place, whether they come from an opinion or the
 * backlog.
 */
import type { Id } from '../../src/api/records'
import type { InitiationType, ProofKind, TaskLogEntry, TaskLogEvent, TaskResultRecord } from '../../src/api/taskcenter'
import {
  COMMUNITY_AFFAIR, DONE, EXECUTOR, FINISHED, MEETING, VOLUNTEER_TASK, taskNumberOf, type Opinion, type Rating, type Task,
} from '../records/work'
import { daysAgo, today } from '../server/time'
import { CYCLE_DAYS, inThisMonth, photo, type Desk } from './desk'
import type { Dice } from './dice'

/**
 * The order counts: moving a line renumbers the tasks after it. Tasks of opinions draw no id here,
 * since the opinion already holds it.
 */
export const seedTasks = (desk: Desk, opinions: Opinion[]): Task[] => [
  ...opinions.flatMap(opinion => taskMadeOf(desk, opinion)),
  ...volunteerTasks(desk),
  ...meetings(desk),
  ...communityAffairs(desk),
  ...backlog(desk),
]

/** All that has happened to a seeded task happened on the day when it was created; today, at once. */
const at = (createDate: string, time: string) =>
  createDate.startsWith(today()) ? createDate : `${createDate.slice(0, 10)}T${time}:00`
/**
 * 16:40 is also the time of the '完成任务' step in the histories below; change both together, or a
 * task ends at another time than its log says.
 */
export const completionOf = (createDate: string) => at(createDate, '16:40')

/**
 * The time is HH:mm, as `at` appends the seconds. A condition that fails leaves false in place of
 * a step, and historyOf drops it. Steps must be listed oldest first, because they are reversed,
 * not sorted.
 */
type Step = [time: string, event: TaskLogEvent, userId: Id]

/** Takes the steps as they happened, and gives the newest first. */
const historyOf = (createDate: string, steps: (Step | false)[]): TaskLogEntry[] => steps.filter(step => step !== false)
  .map(([time, processingResults, userId]) => ({ userId, processingResults, dateTime: at(createDate, time) })).reverse()

const participant = (
  { userId, name, tel }: { userId: Id; name?: string; tel?: string }, isComplete: boolean, more?: Partial<TaskResultRecord>,
): TaskResultRecord => ({
  userId, userName: name, userTel: tel, isComplete, comment: '', voucherPicturesImagePath: [], isEvaluatione: false, ...more,
})

const rating = ({ between }: Dice, taskInitiationType: InitiationType): Rating => ({
  taskInitiationType,
  serviceQualityStars: between(4, 5),
  serviceEfficiencyStars: between(3, 5),
  serviceAttitudeStars: between(4, 5),
})

// Tasks in the hands of a grid member

/** What is asked for, and by whom. */
type Matter = Pick<Task,
  'id' | 'taskNumber' | 'taskType' | 'taskStatus' | 'taskSource' | 'partiesName' | 'partiesTel' | 'partiesAddress'
  | 'specificContent' | 'pictureImagePath' | 'createDate'>

/** How it went. */
interface Course {
  /**
   * Must be a grid that has a grid member: gridTask looks the handler up by it and counts on
   * finding one.
   */
  gridId: Id
  result?: string | null
  /** The party member whose opinion it was; the other tasks are urged by the community. */
  urger?: Id
  /**
   * 0 to 2. The history has a step for the first and one for the second; a third would leave no
   * trace.
   */
  urgings: number
  isRatedByMember?: boolean
}

function gridTask({ gridMembers, dice }: Desk, matter: Matter, course: Course): Task {
  const { id, taskStatus, taskType, createDate } = matter
  // Without an urger the id is 0. That is falsy, so the flag set below is adminIsUrging and not
  // partyMemberIsUrging, and the urging steps carry 0 as their user.
  const { gridId, result, urger = 0, urgings, isRatedByMember } = course
  const handler = gridMembers.find(one => one.gridId === gridId)!
  const isDone = taskStatus === DONE
  const outcome = { comment: '上门了解情况后协调处理', processingResults: result, voucherPicturesImagePath: [photo(`result-${id}`)] }
  // A reason stands at the statuses 7 and 8, and on a done task of a type below VOLUNTEER_TASK;
  // status 20 has none. Example: status 7 with two urgings logs 10:05, 11:20, 14:45 and 15:30, and
  // historyOf turns them round.
  return {
    ...matter,
    taskCompletionTime: isDone ? completionOf(createDate) : null,
    tasksPeopleNumber: 1,
    taskScope: gridId,
    gridName: handler.gridName,
    [urger ? 'partyMemberIsUrging' : 'adminIsUrging']: urgings > 0,
    reason: taskStatus !== 20 && (!isDone || taskType < VOLUNTEER_TASK) ? '需要物业和街道协同办理' : undefined,
    participants: [participant(handler, isDone, isDone ? outcome : {})],
    history: historyOf(createDate, [
      ['10:05', '接受任务', handler.userId],
      urgings > 0 && ['11:20', '催办任务', urger],
      urgings > 1 && ['14:45', '催办任务', urger],
      taskStatus === 7 && ['15:30', '提交驳回理由', handler.userId],
      taskStatus === 8 && ['15:30', '提交推送理由', handler.userId],
      isDone && ['16:40', '完成任务', handler.userId],
    ]),
    ratings: isDone ? [rating(dice, 1), rating(dice, 1), ...isRatedByMember ? [rating(dice, 2)] : []] : [],
  }
}

/**
 * Gives a list of one or none, so that flatMap in seedTasks drops the opinions that became no
 * task.
 */
export function taskMadeOf(desk: Desk, opinion: Opinion): Task[] {
  const { partyMembers, dice } = desk
  const { taskCenterId, taskNumber, taskType, createDate } = opinion
  const { partiesName, partiesTel, partiesAddress, specificContent, pictureImagePath } = opinion
  if (!taskCenterId || !taskNumber) return []
  // The task falls to the grid of the party member who gave the opinion, who must therefore be
  // among partyMembers.
  const { gridId } = partyMembers.find(one => one.userId === opinion.userId)!
  const isDone = opinion.taskStatus === DONE
  // A done opinion was not urged and draws nothing. For the others the urgings are drawn first,
  // then the status.
  const urgings = isDone ? 0 : dice.between(0, 2)
  // some the grid member has sent on or back
  const taskStatus = isDone ? DONE : dice.pick([20, 7, 20, 8, 20])
  return [gridTask(desk, {
    id: Number(taskCenterId), taskNumber, taskType, taskStatus, taskSource: 1, createDate,
    partiesName, partiesTel, partiesAddress, specificContent, pictureImagePath,
  }, { gridId, result: opinion.result, urger: opinion.userId, urgings, isRatedByMember: !!opinion.partyMemberIsEvaluation })]
}

/** Of the types 1, 2 and 3. */
const chores = ['协助住户开通燃气自动缴费', '上门核对高龄津贴申请材料', '为独居老人安装烟雾报警器']
/**
 * Sixteen in all; the position also picks the type and the chore. The last five, at 11 to 15, get
 * the types 3, 1, 2, 3, 1, so the three done ones cover each type once.
 */
const choreStages = [...Array<number>(11).fill(20), 7, 8, DONE, DONE, DONE]

/** What the community has handed to the first grid: more than a page to do, and some at every stage. */
function backlog(desk: Desk): Task[] {
  const { grids, households, nextId, dice } = desk
  const gridId = grids[0]!.id
  return choreStages.map((taskStatus, i) => {
    const id = nextId()
    // From 1, not 0: for a task of today, `at` would give all steps the same time.
    const createDate = daysAgo(dice.between(1, 40))
    const { name, tel, address } = dice.pick(households.filter(one => one.gridId === gridId)).members[0]!
    // No urger is named, so gridTask books the urgings on the community. i % 3 sets type, chore
    // and urgings together: position 4 is of type 2, has the second chore and was urged once.
    return gridTask(desk, {
      id, taskNumber: taskNumberOf(createDate, id), taskType: i % 3 + 1, taskStatus, taskSource: 2, createDate,
      partiesName: name, partiesTel: tel ?? '', partiesAddress: address ?? '', specificContent: chores[i % 3]!, pictureImagePath: [],
    }, { gridId, result: '已上门办理完毕', urgings: taskStatus === DONE ? 0 : i % 3 })
  })
}

// Volunteer tasks

const services = [
  '帮助独居老人更换厨房灯泡', '陪同行动不便的居民去医院复诊', '为高龄老人上门理发', '帮助住户清理阳台杂物', '教老人使用手机缴费',
  '辅导小学生假期作业', '为行动不便的居民代买药品', '检查并更换燃气软管',
]
const campaigns = ['周末清洁家园行动', '路口文明交通劝导', '社区义诊现场服务', '垃圾分类入户宣传', '敬老活动布置会场', '汛期沙袋搬运', '图书室整理']

/**
 * Stage, planned number of people, who has claimed the task (as positions among the party members), and the proof, where it
 * is not the usual one: none from one person, the members' own from several. Every third is for the first grid only,
 * unless another is named.
 */
const plans: [taskStatus: number, people: number, claimers: number[], proof?: ProofKind, grid?: number][] = [
  [20, 1, [0]], [20, 1, [0]], [3, 6, [0, 1]], // what the first party member has to do
  [3, 1, []], [3, 1, []], [3, 1, []], [3, 1, []], [3, 1, []], [3, 1, []], [3, 1, []], [3, 1, []],
  [3, 4, []], [3, 10, [1, 2, 3]], [3, 8, [2]], [20, 1, [1]], [20, 1, [6]], [20, 3, [3, 4, 5]],
  [DONE, 1, [0]], [DONE, 1, [1]], [DONE, 3, [0, 1, 2]], [FINISHED, 1, [0]], [FINISHED, 1, [7]], [FINISHED, 4, [0, 6, 7, 8]],
  [3, 5, [4, 5], 1], [3, 12, [6, 7, 8], 3],
  [FINISHED, 7, [1, 2, 9]], [FINISHED, 9, [3, 12, 13]], [FINISHED, 15, [4, 5, 18]], // a second page of call-for tasks
  [3, 1, [], 1, 1], [3, 2, [4, 5]], // what the first party member can't claim: another grid's, and a full one
]

function volunteerTasks({ grids, households, partyMembers, nextId, dice }: Desk): Task[] {
  return plans.map(([taskStatus, people, claimers, proof, nthGrid], i) => {
    const id = nextId()
    const isForMany = people > 1
    // Read the condition as (nthGrid || i % 3 === 1). Plan 4 names no grid and gets grids[0], plan
    // 28 names 1 and gets grids[1], and plan 0 gets none, which becomes the scope -1.
    const grid = nthGrid || i % 3 === 1 ? grids[nthGrid ?? 0] : undefined
    // a running one not today, when all its steps would have one time
    const createDate = daysAgo(taskStatus < DONE ? dice.between(1, 28) : dice.between(5, CYCLE_DAYS - 1))
    // A negative number of days lies ahead: a running task starts in 2 to 12 days. The draw is
    // made for one-person tasks too, though their record shows no start.
    const start = taskStatus < DONE ? daysAgo(-dice.between(2, 12)) : createDate
    const person = dice.pick(households).members[0]!
    // The positions in plans go up to 18, so at least 19 party members are needed.
    const members = claimers.map(position => partyMembers[position]!)
    const isDone = taskStatus >= DONE
    // Example: [20, 3, [3, 4, 5]] gets 2, and of its claimers the one at position 4 has handed in.
    // [3, 5, [4, 5], 1] gets 1, so neither has a proof of their own.
    const taskCompletionType = proof ?? (isForMany ? 2 : 1)
    /** While a task runs, its second claimer has handed in the proof, and the others have not. */
    const hasHandedIn = (nth: number) => (isForMany ? taskCompletionType === 2 && (isDone || nth === 1) : isDone)
    // Claims are logged ten minutes apart from 10:10, which works for up to five claimers; a sixth
    // would give 10:60. gatheredTime is half an hour before the start and relies on the text 09:30
    // in it: without that, replace changes nothing.
    return {
      id,
      taskNumber: taskNumberOf(createDate, id),
      taskType: VOLUNTEER_TASK,
      taskStatus,
      taskSource: 2,
      partiesName: isForMany ? '社区志愿服务站' : person.name,
      partiesTel: isForMany ? '0555-0120' : person.tel ?? '',
      partiesAddress: isForMany ? '社区广场' : person.address ?? '',
      specificContent: isForMany ? campaigns[i % campaigns.length]! : services[i % services.length]!,
      pictureImagePath: i % 4 ? [] : [photo(`task-${id}`)],
      createDate,
      taskCompletionTime: isDone ? completionOf(createDate) : null,
      tasksPeopleNumber: people,
      tasksClaimNumber: claimers.length,
      taskStartTime: isForMany ? start : null,
      taskDuration: isForMany ? 2 : null,
      gatheredTime: isForMany ? start.replace('09:30', '09:00') : null,
      gatheredAddress: isForMany ? '社区服务中心门口' : null,
      taskCompletionType,
      taskScope: grid?.id ?? -1,
      gridName: grid?.name ?? null,
      partyMemberIsEvaluation: 0,
      residentsIsEvaluation: 0,
      participants: members.map((member, nth) => participant(member, isDone, {
        isEvaluatione: taskStatus === FINISHED,
        ...hasHandedIn(nth) && { processingResults: '已按要求完成', voucherPicturesImagePath: [photo(`proof-${id}-${nth}`)] },
      })),
      history: historyOf(createDate, [
        ...members.map(({ userId }, nth): Step => [`10:${10 + nth * 10}`, '认领任务', userId]),
        ...isDone ? members.map(({ userId }): Step => ['16:40', '完成任务', userId]) : [],
      ]),
      ratings: taskStatus === FINISHED ? [rating(dice, 3)] : [],
    }
  })
}

// Branch meetings and community affairs

const topics = ['讨论小区停车位改造方案', '研究楼道杂物清理安排', '商议老年食堂选址', '讨论加装电梯费用分摊', '通报上季度民意办理情况']

/** 1: still to be arranged, 20: to be closed with its minutes. */
const meetingStages = [1, 1, 20, DONE, DONE]
const INVITED = 8 // members
/**
 * Keep it from 2 to INVITED - 1: the positions 0 and 1 are the executors of a done meeting, and
 * from 8 on nobody would be missing.
 */
const ABSENT = 3 // a position among them

/**
 * Each branch gets one meeting for each stage. topics is read at the same position, so it must be
 * at least as long as meetingStages.
 */
function meetings({ partyBranches, partyMembers, nextId, dice }: Desk): Task[] {
  return partyBranches.flatMap(branch => meetingStages.map((taskStatus, i): Task => {
    const id = nextId()
    // At least 32 days back for a done meeting, because it was held 30 days ago and has to be
    // created before that.
    const createDate = taskStatus < DONE ? inThisMonth(dice) : daysAgo(dice.between(32, CYCLE_DAYS - 1))
    const isArranged = taskStatus > 1
    const isDone = taskStatus === DONE
    // meetingDetailsId is derived from the id, 5001 giving 1005001, and so takes no number from
    // nextId. An arranged meeting that isn't done lies 3 days ahead.
    return {
      id,
      taskNumber: taskNumberOf(createDate, id),
      taskType: MEETING,
      taskStatus,
      taskSource: 2,
      partiesName: '社区党委',
      partiesTel: '0555-0121',
      partiesAddress: '社区服务中心二楼',
      specificContent: topics[i]!,
      pictureImagePath: [],
      createDate,
      taskCompletionTime: isDone ? completionOf(createDate) : null,
      taskScope: branch.gridId,
      partyBranchId: branch.id,
      partyBranchName: branch.partyBranchName,
      meetingDetailsId: isArranged ? id + 1_000_000 : undefined,
      time: isArranged ? daysAgo(isDone ? 30 : -3) : null,
      address: isArranged ? '支部活动室' : undefined,
      content: isArranged ? topics[i] : undefined,
      results: isDone ? '与会党员一致同意方案，由执行人员落实。' : undefined,
      processingResults: isDone ? '已按会议意见落实' : undefined,
      meetingPictures: isDone ? [photo(`meeting-${id}`)] : [],
      participants: isArranged
        ? partyMembers.filter(one => one.partyBranchId === branch.id).slice(0, INVITED)
          .map((member, nth) => participant(member, isDone && nth !== ABSENT, isDone && nth < 2 ? { comment: EXECUTOR } : {}))
        : [],
      history: historyOf(createDate, [
        isArranged && ['10:05', '接受任务', branch.userId],
        isDone && ['16:40', '完成任务', branch.userId],
      ]),
      ratings: [],
    }
  }))
}

/**
 * Six matters over eighteen stages: each comes up twice at 15 and once at another stage.
 */
const affairs = ['申请办理老年人优待证', '开具居住证明', '申请临时救助', '办理灵活就业登记', '申请公益性岗位', '更换残疾人证']

/** 15: waits for the secretary's review. */
const affairStages = [...Array<number>(12).fill(15), 3, 20, 20, DONE, DONE, DONE]

function communityAffairs({ households, gridMembers, nextId, dice }: Desk): Task[] {
  return affairStages.map((taskStatus, i): Task => {
    const id = nextId()
    const createDate = taskStatus < DONE ? inThisMonth(dice) : daysAgo(dice.between(5, CYCLE_DAYS - 1))
    const { gridId, members } = dice.pick(households)
    const person = members[0]!
    // Every household's grid needs a grid member, as any household may be picked.
    const handler = gridMembers.find(one => one.gridId === gridId)!
    const isDone = taskStatus === DONE
    // At status 3 the handler has just accepted; the push step is logged above that, so at 15 and
    // 20 too. Participants are filled in only once the affair is done.
    return {
      id,
      taskNumber: taskNumberOf(createDate, id),
      taskType: COMMUNITY_AFFAIR,
      taskStatus,
      taskSource: 1,
      partiesName: person.name,
      partiesTel: person.tel ?? '',
      partiesAddress: person.address ?? '',
      specificContent: affairs[i % affairs.length]!,
      pictureImagePath: [],
      createDate,
      taskCompletionTime: isDone ? completionOf(createDate) : null,
      taskScope: -1,
      participants: isDone ? [participant(handler, true, { comment: '核对材料后报街道审批', processingResults: '已办理完毕' })] : [],
      history: historyOf(createDate, [
        ['10:05', '接受任务', handler.userId],
        taskStatus > 3 && ['11:20', '提交推送理由', handler.userId],
        isDone && ['16:40', '完成任务', handler.userId],
      ]),
      ratings: [],
    }
  })
}
