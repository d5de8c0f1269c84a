// The communities' servers were written by others, and speak loosely typed JSON. Here an answer becomes what its type promises.
import type * as api from './api'
import type * as emergency from './emergency'
import type { ListPage, LowerPaging, Paging } from './records'

type Operations = typeof api & typeof emergency
type AnswerOf<Operation> = Operation extends (...input: never) => Promise<infer Answer> ? Answer : never
type FiguresIn<T> = T extends readonly (infer One)[] ? FiguresIn<One>
  : string extends keyof T ? never
  : T extends object ? { [Name in keyof T]-?: NonNullable<T[Name]> extends number ? Name : FiguresIn<T[Name]> }[keyof T]
  : never
/** Every field of an answer that holds a number. An id is no figure: as a text it may be longer than a number can be. */
type Figure = Exclude<
  { [Name in keyof Operations]: FiguresIn<AnswerOf<Operations[Name]>> }[keyof Operations], 'id' | `${string}Id` | 'statusCode'
>

/** Some servers write these as texts. */
const figures: Record<Figure, 1> = {
  activeNumber: 1, activePersonnelTotal: 1, adminIsEvaluation: 1, age: 1, bdc_flag: 1, bindUserType: 1, branchIntegral: 1,
  buildingUnitCount: 1, claimTaskNumber: 1, code: 1, commentatorsNumber: 1, communityRanking: 1,
  completeVisitHouseholdNumber: 1, completeVisitPartyMembersNumber: 1, count: 1, dw: 1, educationLevel: 1, empty_flag: 1,
  enterpriseType: 1, exceptionalCaseHouseholdNumber: 1, familyMemberTotal: 1, finishedTask: 1, gender: 1,
  generalBranchIntegral: 1, gridMember: 1, houseCountChecked: 1, houseCountTotal: 1, household: 1, hs: 1,
  idCardRepeatCount: 1, infoNumber: 1, item2: 1, item3: 1, item4: 1, keypersonnel: 1, ld: 1, maritalStatus: 1,
  mj_check_status: 1, newLiveType: 1, notCompleteNumber: 1, notCompleteVisitPartyMembersNumber: 1, notFinishedTask: 1,
  notVisitNumber: 1, numberOfPeople: 1, otherTask: 1, partyBranch: 1, partyBranchesNumber: 1,
  partyBranchPartyMembersNumber: 1, partyBranchRanking: 1, partyBranchTotal: 1, partyCommitteeScore: 1, partyGeneralBranch: 1,
  partyGeneralBranchesNumber: 1, partyGeneralBranchPartyMembersNumber: 1, partyGroupsTotal: 1, partyMember: 1,
  partyMemberEvaluationType: 1, partyMemberIsEvaluation: 1, partyMembersNumber: 1, partyMemberTotal: 1, partyTask: 1,
  peopleCount: 1, peopleTask: 1, permanentResident: 1, placeOfDomicileStatus: 1, politicalStatus: 1, population: 1,
  publicOpinionCompletedNumber: 1, publicOpinionNumber: 1, pushStatus: 1, rank: 1, ranking: 1, recordType: 1,
  relationshipToFamilyHead: 1, remainingTime: 1, remindersCount: 1, removeType: 1, residentialType: 1, residents: 1,
  residentsCount: 1, residentsIsEvaluation: 1, responsibleHouseholdNumber: 1, rk: 1, rule: 1, score: 1,
  serviceAttitudeStars: 1, serviceClaim: 1, serviceCompleted: 1, serviceEfficiencyStars: 1, serviceQualityStars: 1,
  serviceScore: 1, store: 1, taskCenterCompleteCount: 1, taskCenterCount: 1, taskCompletionType: 1, taskDuration: 1,
  taskDurations: 1, taskInitiationType: 1, tasksClaimNumber: 1, taskSource: 1, tasksPeopleNumber: 1, taskStatus: 1,
  taskType: 1, tDw: 1, temperatureDetection: 1, tHs: 1, tLd: 1, total: 1, totalRanking: 1, tRk: 1, unitCount: 1,
  unitRanking: 1, villager: 1, visitLogs: 1, visitPublicOpinion: 1, visitRate: 1, visitsCount: 1, visitsTotal: 1, visitWay: 1,
  workLogNumber: 1, x: 1, y: 1,
}

/** "4" would make 40 of 4 and 0. Whatever is no figure stays as it is. */
export const asFigure = <T>(value: T) =>
  typeof value === 'string' && /^-?\d{1,15}(\.\d+)?$/.test(value) ? Number(value) as T : value

/** Makes a number of each figure in the answer. */
export function withFigures<T>(answer: T): T {
  if (Array.isArray(answer)) answer.forEach(withFigures)
  else if (typeof answer === 'object' && answer) {
    const record = answer as Record<string, unknown>
    for (const name in record) record[name] = name in figures ? asFigure(record[name]) : withFigures(record[name])
  }
  return answer
}

function listed<Row>(rows: Row[] | null | undefined) {
  if (!Array.isArray(rows)) throw new Error('no list') // tells nothing, not even that there is none
  return rows
}

/** Many servers say `null` for no rows. */
export const rowsOf = <Row>(answer: Row[] | null) => answer === null ? [] : listed(answer)

/** Some leave out the list of a page where the count leaves no rows for it; others send nothing but the rows. */
export function pageOf<Row>(
  answer: Partial<ListPage<Row>> | Row[] | null,
  { Page = 1, PageSize = 0, page = Page, pageSize = PageSize }: Partial<Paging & LowerPaging> = {},
): ListPage<Row> {
  if (Array.isArray(answer)) return { data: answer }
  const { data, count, ...more } = answer ?? {}
  const saysNone = data === null && !Object.keys(more).length // else it may be an error's envelope
  const total = count ?? (saysNone ? 0 : Infinity)
  return { count: count ?? undefined, data: !data && total <= (page - 1) * pageSize ? [] : listed(data) }
}
