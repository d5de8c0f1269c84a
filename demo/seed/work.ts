import type { AppraisalCycle, Id } from '../../src/api/records'
import type { People, Resident } from '../people'
import { daysAgo, serverTime, today } from '../time'
import {
  COMMUNITY_AFFAIR, DONE, MEETING, VOLUNTEER_TASK, keyPersonsOf, type ExportRequest, type KeyPersonVisit, type Opinion,
  type Task, type Visit, type Work,
} from '../work'
import { DECIDED_REQUEST, OPEN_REQUEST } from './codes'
import { diceFrom, type Dice } from './dice'
import { carersAmong, type PartyMember, type Staff } from './staff'

/** What the seeds of one community share. */
interface Desk extends Staff, People {
  dice: Dice
  /** Gives every record its own number. */
  nextId: () => number
}

/** What the staff has done in this cycle, and what it has left undone. */
export function seedWork(place: Staff & People): Work {
  const first = place.grids[0]!.id
  let lastId = first * 10
  const desk: Desk = { ...place, dice: diceFrom(first + 1), nextId: () => ++lastId }
  const opinions = carersAmong(place.partyMembers).flatMap((member, i) => opinionsOf(desk, member, i ? 3 : 18))
  const tasks = [
    ...opinions.flatMap(opinion => taskOf(desk, opinion)),
    ...volunteerTasks(desk),
    ...meetings(desk),
    ...communityAffairs(desk),
  ]
  return {
    cycles: cycles(),
    visits: newestFirst('periodOfTime', carersAmong(place.partyMembers).flatMap((member, i) =>
      visitsBy(desk, member, i ? desk.dice.between(0, 6) : 2))),
    keyPersonVisits: newestFirst('periodOfTime', keyPersonVisits(desk)),
    tasks: newestFirst('createDate', tasks),
    opinions: newestFirst('createDate', opinions),
    hasScreening: true,
    screenings: [],
    exportRequests: exportRequests(desk),
  }
}

export const newestFirst = <Key extends string, Row extends Record<Key, string>>(time: Key, rows: Row[]) =>
  rows.sort((a, b) => b[time].localeCompare(a[time]))

/** Half a year each; the current one ends with this month, so that it always has something to show. */
function cycles(): AppraisalCycle[] {
  const now = new Date()
  const firstOf = (month: number) => new Date(now.getFullYear(), now.getMonth() + month, 1)
  return [0, -6, -12].map((month, i) => ({
    id: 3 - i,
    startTime: serverTime(firstOf(month - 5)),
    endTime: serverTime(new Date(Number(firstOf(month + 1)) - 1000)),
  }))
}

/** The shortest half-year up to the first of a month, in days. */
const CYCLE_DAYS = 150

/** A morning of this month that is not still to come. */
const inThisMonth = ({ between }: Dice) => daysAgo(between(0, Number(today().slice(8)) - 1))

export const photo = (name: string) => `/files/civora/photos/${name}.jpg`

// Visits

const visitNotes = [
  '了解老人近期身体状况，提醒按时服药', '宣传燃气安全，检查了软管和阀门', '居民反映楼道灯不亮，已联系物业', '家中情况正常，无特殊需求',
  '核对家庭成员信息，更新了联系电话', '介绍医保缴费时间和办法', '提醒电动车不要进楼充电', '送去社区活动通知，邀请参加',
]

/** Every household in the member's care had a visit in this cycle, but for the last few. */
function visitsBy({ households, nextId, dice }: Desk, { userId }: PartyMember, open: number): Visit[] {
  const own = households.filter(one => one.partyMemberId === userId)
  return own.slice(0, Math.max(own.length - open, 0)).map(({ id: residentsId, members }) => {
    const id = nextId()
    return {
      id,
      userId,
      residentsId,
      name: members[0]?.name,
      visitWay: dice.pick([1, 1, 1, 2, 4] as const),
      periodOfTime: daysAgo(dice.between(0, CYCLE_DAYS - 1)),
      visitContent: dice.pick(visitNotes),
      comment: '',
      visitImagePath: dice.once(3) ? [photo(`visit-${id}`)] : [],
      isTrue: true,
      reply: dice.once(8) ? '已知悉，感谢反馈' : null,
    }
  })
}

function keyPersonVisits(desk: Desk): KeyPersonVisit[] {
  const { gridMembers, nextId, dice } = desk
  return gridMembers.flatMap(({ userId, gridId }) => {
    const persons = keyPersonsOf(desk, gridId)
    const visitTo = ({ id: familyMemberId, name }: Resident, periodOfTime: string): KeyPersonVisit => {
      const id = nextId()
      return {
        id,
        userId,
        gridId,
        familyMemberId,
        name,
        visitWay: dice.pick([1, 1, 2] as const),
        periodOfTime,
        visitContent: dice.pick(visitNotes),
        comment: '',
        visitImagePath: dice.once(2) ? [photo(`visit-${id}`)] : [],
        isOpinoin: false,
      }
    }
    return [
      ...persons.map(person => visitTo(person, daysAgo(dice.between(32, 90)))),
      // this month, a few are still waiting
      ...persons.slice(4).map(person => visitTo(person, inThisMonth(dice))),
    ]
  })
}

// Opinions, and the tasks made of them

const wishes: [text: string, taskType: number][] = [
  ['楼道声控灯损坏，晚上出行不便', 9], ['小区南门道路积水，希望疏通下水道', 8], ['咨询老年人高龄津贴如何办理', 2],
  ['希望在广场增设儿童活动设施', 10], ['邻居装修时间过早，影响休息', 9], ['独居老人需要助餐服务', 3], ['快递柜占用消防通道', 9],
  ['申请安装楼道扶手', 1], ['住户信息登记有误，需要更新', 5], ['路边树枝遮挡路灯', 8], ['希望组织一次免费体检', 10],
]
const results = ['已联系物业当天修好，居民表示满意', '已上门说明办理流程并协助提交材料', '已协调解决，回访无异议']

function opinionsOf({ households, nextId, dice }: Desk, { userId, gridId }: PartyMember, count: number): Opinion[] {
  const homes = households.filter(one => one.gridId === gridId)
  return Array.from({ length: count }, (_, i): Opinion => {
    const id = nextId()
    const [specificContent, taskType] = dice.pick(wishes)
    const taskStatus = [DONE, 20, 1, DONE, 40][i % 5]!
    const createDate = i % 2 ? daysAgo(dice.between(0, CYCLE_DAYS - 1)) : inThisMonth(dice)
    const isTask = taskStatus === 20 || taskStatus === DONE
    const person = dice.pick(homes).members[0]!
    return {
      id,
      userId,
      createDate,
      taskType: isTask ? taskType : 0,
      taskStatus,
      taskCenterId: isTask ? nextId() : null,
      taskNumber: isTask ? numberOf(createDate, id) : null,
      partiesName: person.name,
      partiesTel: person.tel ?? '',
      partiesAddress: person.address ?? '',
      specificContent,
      pictureImagePath: dice.once(2) ? [photo(`opinion-${id}`)] : [],
      attachment: [],
      result: taskStatus === DONE ? dice.pick(results) : null,
      ignoreReason: taskStatus === 40 ? '该问题已由其他居民反映，正在处理' : null,
      taskInitiationType: 2,
      taskCompletionTime: taskStatus === DONE ? createDate : null,
      tasksPeopleNumber: 1,
      // the first one of everybody still waits to be rated
      partyMemberIsEvaluation: i ? 1 : 0,
      residentsIsEvaluation: 0,
      adminIsEvaluation: 0,
    }
  })
}

/** Begins with the day. */
const numberOf = (createDate: string, id: number) => createDate.slice(0, 10).replaceAll('-', '') + String(id).slice(-4)

function taskOf({ partyMembers, gridMembers, dice }: Desk, opinion: Opinion): Task[] {
  if (!opinion.taskCenterId || !opinion.taskNumber) return []
  const { gridId } = partyMembers.find(one => one.userId === opinion.userId)!
  const { userId, name, tel, gridName } = gridMembers.find(one => one.gridId === gridId)!
  const isDone = opinion.taskStatus === DONE
  const urgings = isDone ? 0 : dice.between(0, 2)
  return [{
    id: Number(opinion.taskCenterId),
    taskNumber: opinion.taskNumber,
    taskType: opinion.taskType,
    // some the grid member has sent on or back
    taskStatus: isDone ? DONE : dice.pick([20, 20, 20, 7, 8]),
    taskSource: 1,
    partiesName: opinion.partiesName,
    partiesTel: opinion.partiesTel,
    partiesAddress: opinion.partiesAddress,
    specificContent: opinion.specificContent,
    pictureImagePath: opinion.pictureImagePath,
    createDate: opinion.createDate,
    taskCompletionTime: opinion.taskCompletionTime,
    tasksPeopleNumber: 1,
    taskScope: gridId,
    gridName,
    partyMemberIsUrging: urgings > 0,
    urgings,
    participants: isDone ? [participant(userId, name, tel, true, opinion.result)] : [],
  }]
}

const participant = (userId: Id, userName?: string, userTel?: string, isComplete = false, processingResults?: string | null) =>
  ({ userId, userName, userTel, isComplete, processingResults, comment: '', voucherPicturesImagePath: [], isEvaluatione: false })

// Volunteer tasks

const services = [
  '帮助独居老人更换厨房灯泡', '陪同行动不便的居民去医院复诊', '为高龄老人上门理发', '帮助住户清理阳台杂物', '教老人使用手机缴费',
  '辅导小学生假期作业', '为行动不便的居民代买药品', '检查并更换燃气软管',
]
const campaigns = ['周末清洁家园行动', '路口文明交通劝导', '社区义诊现场服务', '垃圾分类入户宣传', '敬老活动布置会场', '汛期沙袋搬运', '图书室整理']

/** Stage, planned number of people, and who has claimed the task, as positions among the party members. */
const plans: [taskStatus: number, people: number, claimers: number[]][] = [
  [20, 1, [0]], [20, 1, [0]], [3, 6, [0, 1]], // what the first party member has to do
  [3, 1, []], [3, 1, []], [3, 1, []], [3, 1, []], [3, 1, []], [3, 1, []], [3, 1, []], [3, 1, []],
  [3, 4, []], [3, 10, [1, 2, 3]], [3, 8, [2]], [20, 1, [1]], [20, 1, [6]], [20, 3, [3, 4, 5]],
  [DONE, 1, [0]], [DONE, 1, [1]], [DONE, 3, [0, 1, 2]], [35, 1, [0]], [35, 1, [7]], [35, 4, [0, 6, 7, 8]],
]

function volunteerTasks({ grids, households, partyMembers, nextId, dice }: Desk): Task[] {
  return plans.map(([taskStatus, people, claimers], i) => {
    const id = nextId()
    const isForMany = people > 1
    const grid = i % 3 === 1 ? grids[0]! : undefined
    const createDate = taskStatus < DONE ? inThisMonth(dice) : daysAgo(dice.between(5, CYCLE_DAYS - 1))
    const start = taskStatus < DONE ? daysAgo(-dice.between(2, 12)) : createDate
    const person = dice.pick(households).members[0]!
    return {
      id,
      taskNumber: numberOf(createDate, id),
      taskType: VOLUNTEER_TASK,
      taskStatus,
      taskSource: 2,
      partiesName: isForMany ? '社区志愿服务站' : person.name,
      partiesTel: isForMany ? '0555-0120' : person.tel ?? '',
      partiesAddress: isForMany ? '社区广场' : person.address ?? '',
      specificContent: isForMany ? campaigns[i % campaigns.length]! : services[i % services.length]!,
      pictureImagePath: i % 4 ? [] : [photo(`task-${id}`)],
      createDate,
      taskCompletionTime: taskStatus < DONE ? null : createDate,
      tasksPeopleNumber: people,
      tasksClaimNumber: claimers.length,
      taskStartTime: isForMany ? start : null,
      taskDuration: isForMany ? 2 : null,
      gatheredTime: isForMany ? start.replace('09:30', '09:00') : null,
      gatheredAddress: isForMany ? '社区服务中心门口' : null,
      taskCompletionType: isForMany ? 2 : 1,
      taskScope: grid?.id ?? -1,
      gridName: grid?.name ?? null,
      partyMemberIsEvaluation: 0,
      residentsIsEvaluation: 0,
      adminIsEvaluation: taskStatus === DONE ? 1 : 0,
      urgings: 0,
      participants: claimers.map(position => {
        const { userId, name, tel } = partyMembers[position]!
        return participant(userId, name, tel, taskStatus >= DONE)
      }),
    }
  })
}

// Branch meetings and community affairs

const topics = ['讨论小区停车位改造方案', '研究楼道杂物清理安排', '商议老年食堂选址', '讨论加装电梯费用分摊', '通报上季度民意办理情况']

/** 1: still to be arranged, 20: to be closed with its minutes. */
const meetingStages = [1, 1, 20, DONE, DONE]

function meetings({ partyBranches, partyMembers, nextId, dice }: Desk): Task[] {
  return partyBranches.flatMap(branch => meetingStages.map((taskStatus, i): Task => {
    const id = nextId()
    const createDate = taskStatus < DONE ? inThisMonth(dice) : daysAgo(dice.between(32, CYCLE_DAYS - 1))
    const isArranged = taskStatus > 1
    const isDone = taskStatus === DONE
    return {
      id,
      taskNumber: numberOf(createDate, id),
      taskType: MEETING,
      taskStatus,
      taskSource: 2,
      partiesName: '社区党委',
      partiesTel: '0555-0121',
      partiesAddress: '社区服务中心二楼',
      specificContent: topics[i]!,
      pictureImagePath: [],
      createDate,
      taskCompletionTime: isDone ? createDate : null,
      taskScope: branch.gridId,
      partyBranchId: branch.id,
      partyBranchName: branch.partyBranchName,
      meetingDetailsId: id,
      time: isArranged ? daysAgo(isDone ? 30 : -3) : null,
      address: isArranged ? '支部活动室' : undefined,
      content: isArranged ? topics[i] : undefined,
      results: isDone ? '与会党员一致同意方案，由执行人员落实。' : undefined,
      processingResults: isDone ? '已按会议意见落实' : undefined,
      urgings: 0,
      participants: isArranged
        ? partyMembers.filter(one => one.partyBranchId === branch.id)
          .map(({ userId, name, tel }) => participant(userId, name, tel, isDone))
        : [],
    }
  }))
}

const affairs = ['申请办理老年人优待证', '开具居住证明', '申请临时救助', '办理灵活就业登记', '申请公益性岗位', '更换残疾人证']

/** 15: waits for the secretary's review. */
const affairStages = [15, 15, 15, 3, 20, 20, DONE, DONE, DONE]

function communityAffairs({ households, nextId, dice }: Desk): Task[] {
  return affairStages.map((taskStatus, i): Task => {
    const id = nextId()
    const createDate = taskStatus < DONE ? inThisMonth(dice) : daysAgo(dice.between(5, CYCLE_DAYS - 1))
    const person = dice.pick(households).members[0]!
    return {
      id,
      taskNumber: numberOf(createDate, id),
      taskType: COMMUNITY_AFFAIR,
      taskStatus,
      taskSource: 1,
      partiesName: person.name,
      partiesTel: person.tel ?? '',
      partiesAddress: person.address ?? '',
      specificContent: affairs[i % affairs.length]!,
      pictureImagePath: [],
      createDate,
      taskCompletionTime: taskStatus === DONE ? createDate : null,
      taskScope: -1,
      urgings: 0,
      participants: [],
    }
  })
}

/** Two printed codes: one waits for a decision, one has it. */
const exportRequests = ({ gridMembers, nextId }: Desk): ExportRequest[] => [
  {
    id: nextId(),
    guid: OPEN_REQUEST,
    gridMemberName: gridMembers[0]!.name,
    object: '居民信息表',
    recordType: 1,
    content: '导出本网格六十五岁以上老人的姓名、住址和联系电话',
    reason: '用于安排重阳节走访',
    createDate: daysAgo(1),
    isAgreed: null,
  },
  {
    id: nextId(),
    guid: DECIDED_REQUEST,
    gridMemberName: gridMembers[0]!.name,
    object: '居民信息表',
    recordType: 2,
    content: '移除已迁出人员',
    reason: '已迁往外地',
    createDate: daysAgo(9),
    isAgreed: true,
  },
]
