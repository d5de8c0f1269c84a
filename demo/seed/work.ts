/*
 * Puts together the work records of one community from its staff and people: cycles, visits,
 * opinions, tasks and export requests. A single desk carries the dice and the id counter through
 * all the steps, so adding or moving a draw changes the records made after it. Opinions come
 * before tasks, because some tasks are made from them. The lists of visits, tasks and opinions are
 * sorted by date at the end.
 */
import dayjs from 'dayjs'
import type { AppraisalCycle } from '../../src/api/records'
import type { People, Resident } from '../records/people'
import { cycleFrom, keyPersonsOf, type ExportRequest, type KeyPersonVisit, type Visit, type Work } from '../records/work'
import { idsAfter } from '../server/ids'
import { daysAgo } from '../server/time'
import { DECIDED_REQUEST, OPEN_REQUEST } from './codes'
import { CYCLE_DAYS, inThisMonth, newestFirst, photo, type Desk } from './desk'
import { diceFrom } from './dice'
import { opinionsOf } from './opinions'
import { carersAmong, type PartyMember, type Staff } from './staff'
import { seedTasks } from './tasks'

/** What the staff has done in this cycle, and what it has left undone. */
export function seedWork(place: Staff & People): Work {
  const first = place.grids[0]!.id
  // Both start from the first grid's id, so communities whose grids differ get other dice and
  // other ids. With a first grid 201 the dice start from 202, and the ids run from 2011.
  const desk: Desk = { ...place, dice: diceFrom(first + 1), nextId: idsAfter(first * 10) }
  // The first carer is the exception here and at the visits: 18 is passed instead of 3, and
  // exactly two of their households stay open, where the others leave a drawn number.
  const opinions = carersAmong(place.partyMembers).flatMap((member, i) => opinionsOf(desk, member, i ? 3 : 18))
  const tasks = seedTasks(desk, opinions)
  return {
    cycles: cycles(),
    visits: newestFirst('periodOfTime', carersAmong(place.partyMembers).flatMap((member, i) =>
      visitsBy(desk, member, i ? desk.dice.between(0, 6) : 2))),
    keyPersonVisits: newestFirst('periodOfTime', keyPersonVisits(desk)),
    tasks: newestFirst('createDate', tasks),
    opinions: newestFirst('createDate', opinions),
    exportRequests: exportRequests(desk),
  }
}

/** Half a year each; the current one ends with this month, so that it always has something to show. */
function cycles(): AppraisalCycle[] {
  const month = dayjs().startOf('month')
  // Newest first, numbered 3, 2, 1. In June the starts are January, July of last year and January
  // of last year. Counting from the first of the month keeps short months from shifting the day.
  return [-5, -11, -17].map((ago, i) => cycleFrom(month.add(ago, 'month'), 3 - i))
}

// Visits

const visitNotes = [
  '了解老人近期身体状况，提醒按时服药', '宣传燃气安全，检查了软管和阀门', '居民反映楼道灯不亮，已联系物业', '家中情况正常，无特殊需求',
  '核对家庭成员信息，更新了联系电话', '介绍医保缴费时间和办法', '提醒电动车不要进楼充电', '送去社区活动通知，邀请参加',
]

/** Every household in the member's care had a visit in this cycle, but for the last few. */
function visitsBy({ households, nextId, dice }: Desk, { userId }: PartyMember, open: number): Visit[] {
  const own = households.filter(one => one.partyMemberId === userId)
  // Without Math.max a negative end would count from the back: with 4 households and 6 open,
  // slice(0, -2) would still give two visits instead of none.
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
    // 32 days back is before this month on whatever day the seed runs, so the first four persons
    // of a grid have no visit in this month. A grid with four or fewer has none at all for it.
    return [
      ...persons.map(person => visitTo(person, daysAgo(dice.between(32, 90)))),
      // this month, a few are still waiting
      ...persons.slice(4).map(person => visitTo(person, inThisMonth(dice))),
    ]
  })
}

// Requests of grid members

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
