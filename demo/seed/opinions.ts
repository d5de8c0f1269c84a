/*
 * Makes up what residents have told the party members, and how far each matter has come.
 * `opinionsOf` draws a number of opinions for one member from the households of that member's
 * grid; the place in the list decides the status, and the status which other fields are filled.
 * `seedRareOpinions` lays special cases over such opinions, makes tasks from them, and returns
 * them merged with the lists that the place already has.
 */
import type { People } from '../records/people'
import { COMMUNITY_AFFAIR, DONE, taskNumberOf, type Opinion, type Work } from '../records/work'
import { idsAfter } from '../server/ids'
import { daysAgo } from '../server/time'
import { CYCLE_DAYS, inThisMonth, newestFirst, photo, type Desk } from './desk'
import { diceFrom } from './dice'
import type { PartyMember, Staff } from './staff'
import { completionOf, taskMadeOf } from './tasks'

const wishes: [text: string, taskType: number][] = [
  ['楼道声控灯损坏，晚上出行不便', 9], ['小区南门道路积水，希望疏通下水道', 8], ['咨询老年人高龄津贴如何办理', 2],
  ['希望在广场增设儿童活动设施', 10], ['邻居装修时间过早，影响休息', 9], ['独居老人需要助餐服务', 3], ['快递柜占用消防通道', 9],
  ['申请安装楼道扶手', 1], ['住户信息登记有误，需要更新', 5], ['路边树枝遮挡路灯', 8], ['希望组织一次免费体检', 10],
]
const results = ['已联系物业当天修好，居民表示满意', '已上门说明办理流程并协助提交材料', '已协调解决，回访无异议']

/**
 * The member's grid must have households, and each of them a first person, in whose name the
 * opinion is given.
 */
export function opinionsOf({ households, nextId, dice }: Desk, { userId, gridId }: PartyMember, count: number): Opinion[] {
  const homes = households.filter(one => one.gridId === gridId)
  return Array.from({ length: count }, (_, i): Opinion => {
    const id = nextId()
    const [specificContent, taskType] = dice.pick(wishes)
    // The status goes round in fives, so the first opinion is finished whatever the count. Five
    // opinions give two finished ones, one at 20, one at 1 and one at 40.
    const taskStatus = [DONE, 20, 1, DONE, 40][i % 5]!
    // Even places fall in this month, odd ones anywhere in the last 150 days, today included.
    const createDate = i % 2 ? daysAgo(dice.between(0, CYCLE_DAYS - 1)) : inThisMonth(dice)
    // Only these two get a task id, a task number and the type of the wish; the others keep type
    // 0.
    const isTask = taskStatus === 20 || taskStatus === DONE
    const person = dice.pick(homes).members[0]!
    return {
      id,
      userId,
      createDate,
      taskType: isTask ? taskType : 0,
      taskStatus,
      taskCenterId: isTask ? nextId() : null,
      taskNumber: isTask ? taskNumberOf(createDate, id) : null,
      partiesName: person.name,
      partiesTel: person.tel ?? '',
      partiesAddress: person.address ?? '',
      specificContent,
      pictureImagePath: dice.once(2) ? [photo(`opinion-${id}`)] : [],
      attachment: [],
      result: taskStatus === DONE ? dice.pick(results) : null,
      ignoreReason: taskStatus === 40 ? '该问题已由其他居民反映，正在处理' : null,
      taskInitiationType: 2,
      taskCompletionTime: taskStatus === DONE ? completionOf(createDate) : null,
      tasksPeopleNumber: 1,
      // the first one of everybody still waits to be rated
      partyMemberIsEvaluation: i ? 1 : 0,
      residentsIsEvaluation: 0,
      adminIsEvaluation: 0,
    }
  })
}

/**
 * These fields replace the drawn ones; what is not named here, like the type of the first, stays
 * as drawn.
 */
const rareOpinions: Partial<Opinion>[] = [
  {
    specificContent: '希望公示电梯维修费用',
    result: '已在单元门口公示，明细见附件',
    attachment: ['/files/civora/documents/电梯维修费用明细.pdf', photo('公示照片')],
  },
  { specificContent: '地下室积水，需要人手清理', taskType: 8, tasksPeopleNumber: 2 },
  { specificContent: '申请办理低保', taskType: COMMUNITY_AFFAIR },
]

/** For the first party member, all finished and rated: with documents, for two people, a community affair. */
export function seedRareOpinions(place: Staff & People & Work): Pick<Work, 'opinions' | 'tasks'> {
  // Serves both as seed and as the number after which ids are given out. With dice of their own,
  // these extras leave the draws of the other seeds as they are.
  const first = place.grids[0]!.id * 1000 + 500
  const desk: Desk = { ...place, dice: diceFrom(first), nextId: idsAfter(first) }
  // A count of 1 gives place 0, which is finished and in this month. `rare` has to come last to
  // win over the drawn fields.
  const opinions = rareOpinions.map((rare): Opinion =>
    ({ ...opinionsOf(desk, place.partyMembers[0]!, 1)[0]!, partyMemberIsEvaluation: 1, ...rare }))
  const tasks = opinions.flatMap(opinion =>
    taskMadeOf(desk, opinion).map(task => ({ ...task, tasksPeopleNumber: opinion.tasksPeopleNumber })))
  // three residents, whose averages are fractions
  tasks[0]!.ratings = [...tasks[0]!.ratings.filter(one => one.taskInitiationType !== 1), ...[3, 3, 4].map(stars => ({
    taskInitiationType: 1 as const, serviceQualityStars: stars, serviceEfficiencyStars: stars + 1, serviceAttitudeStars: 5,
  }))]
  // `newestFirst` sorts in place, so it gets new arrays and those of `place` keep their order. The
  // results hold the earlier entries too, because the caller puts them in place of the old lists.
  return {
    opinions: newestFirst('createDate', [...place.opinions, ...opinions]),
    tasks: newestFirst('createDate', [...place.tasks, ...tasks]),
  }
}
