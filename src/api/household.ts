import { del, get, getList, getPage, patch, post, put } from './request'
import { pageOf } from './answers'
import { inCommunity } from './path'
import type { Id, ListPage, Paging } from './records'

/** 0: not known, 1: male, 2: female. */
export type Gender = 0 | 1 | 2

/** 1: died, 2: any other reason. */
export type RemoveType = 1 | 2

/** What is known of a resident. Dates are server times, codes have their texts in `domain/person/codes.ts`. */
export interface PersonRecord {
  name: string
  /** Empty for callers without access to sensitive data. */
  idNumber?: string
  gender?: Gender
  age?: number
  birthday?: string
  /** The name of the ethnic group, not a code. */
  national?: string
  address?: string
  tel?: string
  placeOfDomicile?: string
  placeOfDomicileStatus?: number
  residentialType?: number
  newLiveType?: number
  /** 1: the household head. */
  relationshipToFamilyHead?: number
  educationLevel?: number
  maritalStatus?: number
  politicalStatus?: number
  workUnits?: string
  position?: string
  comment?: string
  /** Whether the person came back from a region at risk. */
  temperatureDetection?: number
  /** Where the person has moved to, with `province` and `city`. */
  flowRegion?: string
  province?: string
  city?: string
  /** Since when the person lives here. */
  liveDate?: string
}

export interface FamilyMemberRecord extends PersonRecord {
  id: number
  /** The household, as the server names it in its answers; written back as `residentsId`. */
  familyId?: number
  residentsId?: number
  gridId?: number
  /** The `idNumber` of the member under whom this one is registered; empty for the head. */
  logicFamilyId?: string
  lastUpdateTime?: string
  gridName?: string
  /** Where the person lives, in full. */
  juZuDetailAddress?: string
}

/** A new household: its head, and whoever else lives there. */
export interface HouseholdHeadRecord extends PersonRecord {
  familyMembers: PersonRecord[]
}

/** A household in a list, seen through its head. */
export interface HouseholdRow {
  /** The household; `id` is the row's own, and either may stand among the visited ones. */
  residentsId: number
  id: number
  name?: string
  age?: number
  gender?: Gender
  /** Empty for callers without access to sensitive data. */
  idNumber?: string
  tel?: string
  address?: string
  gridName?: string
  communityName?: string
  /** The party member who looks after the household. */
  partyMemberName?: string
  isTemperatureNormal?: boolean
}

export interface HouseholdSearch {
  Name?: string
  Address?: string
  IdNumber?: string
  Tel?: string
}

export interface HouseholdCounts {
  residentsCount: number
  peopleCount: number
  /** Persons whose identity number occurs more than once. */
  idCardRepeatCount: number
}

export interface VacantHouseRow {
  householderName?: string
  householderTel?: string
  address?: string
  emptyTime?: string
  comment?: string
  gridName?: string
}

export interface KeyPersonRow {
  id: number
  name?: string
  gender?: Gender
  national?: string
  age?: number
  gridName?: string
  idNumber?: string
  address?: string
  tel?: string
  communityName?: string
  visitTime?: string
  /** The day by which the next visit is due. */
  nextVisitTime?: string
}

/** A household whose data the server has found faulty. */
export interface AbnormalHouseholdRow {
  id: number
  name?: string
  gridName?: string
  idNumber?: string
  /** What is wrong; may hold line breaks. */
  comment?: string
  address?: string
}

/** A group of labels. */
export interface MetaGroup {
  id: number
  name: string
}

/** A label that persons can hold. */
export interface Meta {
  id: number
  name: string
}

/** The labels that a person holds. */
export interface MemberMeta {
  id: number
  metas: HeldMeta[]
}

export interface HeldMeta {
  metaId: number
  metaName: string
}

/** One held label with what was filled in for it. */
export interface HeldMetaContent {
  comment?: string
  operator?: string
  createDate: string
  formControlsStyleInfoModels: FormControl[]
}

/** What a form fills in for a label: `param` maps each field's `columnName` to its value. */
export interface MetaEntry {
  metaId: Id
  comment: string
  param: Record<string, string>
}

export type InputType = 'Text' | 'TextArea' | 'SelectOne' | 'Radio' | 'CheckBox' | 'Date' | 'DateTime'

/** One field of a label's form. */
export interface FormControl {
  columnName: string
  displayName: string
  inputType: InputType
  isRequired: boolean
  helpText?: string
  /** CheckBox: the ticked values joined by ","; DateTime: YYYY-MM-DD HH:mm. */
  value?: string
  /** The choices of SelectOne, Radio and CheckBox. */
  listItems?: FormOption[]
}

export interface FormOption {
  id: Id
  value: string
  text: string
  selected?: boolean
}

// Households

export const getFamilyList = (query: Paging & HouseholdSearch & { IsNotVisit?: boolean }) =>
  getPage<HouseholdRow>(inCommunity`/mobileterminal/list`, query)
export const getFamilyCount = (query: HouseholdSearch) =>
  get<HouseholdCounts>(inCommunity`/mobileterminal/household/count`, query)
/** The ids of the households that the caller has visited. */
export const getVisitList = () => getList<number>(inCommunity`/mobileterminal/visited`)
export const houseList = (query: Paging & { Address: string }) =>
  getPage<VacantHouseRow>(inCommunity`/vacanthousing/list`, query)
export const addFamily = (gridId: Id, household: HouseholdHeadRecord) =>
  post(inCommunity`/family?gridId=${gridId}`, household)

// Their members

/** A household's persons; an empty list means that the household no longer exists. */
export const getFamilycontent = (residentsId: Id) =>
  getList<FamilyMemberRecord>(inCommunity`/mobileterminal/${residentsId}`)
export const addMember = (residentsId: Id, member: PersonRecord) =>
  post(inCommunity`/family/${residentsId}/member`, member)
export const changeFamilyMember = (memberId: Id, member: Partial<FamilyMemberRecord>) =>
  put(inCommunity`/mobileterminal/member/${memberId}`, member)
export const RemoveFamilyMember = (memberId: Id, removal: { removeType: RemoveType; removeReason: string }) =>
  del(inCommunity`/family/member/${memberId}`, removal)
/** Notes that the member's data has been checked and is right. */
export const VerifyAccurateComfirm = (memberId: Id) => get(inCommunity`/family/comfirm?id=${memberId}`, {}, { isWrite: true })
/** The persons to visit regularly; an empty answer means that the caller has no access to sensitive data. */
export async function getImportant(query: Paging & { Address?: string }) {
  const answer = await get<ListPage<KeyPersonRow> | '' | null>(inCommunity`/mobileterminal/key-members`, query)
  return answer && pageOf(answer, query)
}

// Labels

export const getTagGroup = (query: Paging) => getPage<MetaGroup>(inCommunity`/metagroup/list`, query)
export const getTags = (query: Paging & { MetaGroupId: Id }) => getPage<Meta>(inCommunity`/meta/list`, query)
/** The fields to fill in for a label. */
export const metacontrols = (metaId: Id) => getList<FormControl>(inCommunity`/metacontrols/${metaId}`)
/** A list of one: the person asked for. */
export const getMetas = (query: { Id: Id }) => getList<MemberMeta>(inCommunity`/mobileterminal/metas`, query)
export const metasContent = (memberId: Id, metaId: Id) =>
  get<HeldMetaContent>(inCommunity`/familymember/${memberId}/${metaId}`)
export const addMetas = (memberId: Id, metas: MetaEntry[]) => post(inCommunity`/familymember/${memberId}/metas`, metas)
export const familymembermetaaccessoryfield = (entry: MetaEntry & { id: Id }) =>
  put(inCommunity`/familymember/familymembermetaaccessoryfield`, entry)
export const delMeta = (memberId: Id, metaId: Id) => del(inCommunity`/familymember/${memberId}/${metaId}`)

// Abnormal households

export const getAbnormal = (query: Paging & { Address: string }) =>
  getPage<AbnormalHouseholdRow>(inCommunity`/abnormalhouseholdinfo/list`, query)
/** The household's persons; an empty list means that the entry no longer exists. */
export const getAbnormalHouseInfo = (id: Id) => getList<FamilyMemberRecord>(inCommunity`/abnormalhouseholdinfo/${id}`)
export const changeAbnormal = (id: Id, members: FamilyMemberRecord[]) =>
  patch(inCommunity`/abnormalhouseholdinfo/${id}`, members)
export const delAbnormal = (id: Id) => del(inCommunity`/abnormalhouseholdinfo/${id}`)
