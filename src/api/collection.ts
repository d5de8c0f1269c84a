import { del, get, getPage, post, put } from './request'
import { path } from './path'
import type { Id, LowerPaging, Paging } from './records'

// Data collection (核采) and the follow-up of its open cases (救济, "relief"). Its server names the fields in
// abbreviated pinyin: ld 楼栋 building, hs 户室 house, rk 人口 person, dw 单位 unit, bzdz 标准地址 standard address,
// bdc 不动产证 real-estate certificate, zImagePath the server paths of newly uploaded photos.

/** The `p_code` of a `CodeRow`; may come as a number or as its text. */
type Code = number | string
type Flag = 0 | 1

/** 0 open, 1 under review, 2 done, 3 sent back */
export type CheckStatus = 0 | 1 | 2 | 3

export interface StoredPhotos {
  /** A data URL or bare base64 of a JPEG. */
  img1?: string
  img2?: string
  img3?: string
}

interface NewPhotos {
  zImagePath: string[]
}

// Code tables

/** As the server names them; "名族" is the table of 民族. */
export type CodeTable =
  | '建筑类型' | '构筑物类型' | '房屋用途' | '无不动产原因' | '单位类型'
  | '证件类型' | '籍贯' | '名族' | '文化程度' | '人口类型' | '救济状态'

export interface CodeRow {
  /** The table that the row belongs to, like "房屋用途". */
  t_name: string
  p_name: string
  p_code: Code
}

export const getCodeList = (query: Paging & { Status: number }) => getPage<CodeRow>(path`/hecai/Code`, query)

// Buildings

export interface Point {
  latitude: number
  longitude: number
}

export interface BuildingDetails {
  ld_name: string
  bzdz: string
  /** Longitude and latitude; missing where a building was never placed. */
  x?: number | null
  y?: number | null
  build_type: Code
  /** The building can't be found; stored records may hold the text. */
  find_flag: Flag | `${Flag}`
  find_flag_remark: string
}

export interface BuildingRecord extends BuildingDetails {
  ld_id: Id
  mj_check_status: CheckStatus
}

interface BuildingCounts {
  buildingUnitCount: number
  houseCountChecked: number
  houseCountTotal: number
  population: number
  unitCount: number
}

export interface BuildingTaskStatistics extends BuildingCounts {
  buildingBaseInfo: BuildingRecord
}

/** The same as one flat record, which the screens show and hand on. */
export type BuildingTaskRow = BuildingRecord & BuildingCounts

export interface BuildingTaskQuery extends LowerPaging {
  UserId: Id
  ld_id?: Id
  IsFinish?: boolean | ''
}

export const getBuildingList = (query: LowerPaging & { UserId: Id }) =>
  getPage<BuildingRecord>(path`/hecai/Building/list`, query)
/** Filters that aren't set are left out; `IsFinish` false is set. */
export const getBuildingTaskStatistics = (query: BuildingTaskQuery) => getPage<BuildingTaskStatistics>(
  path`/hecai/Building/summary/list`,
  Object.fromEntries(Object.entries(query).filter(([, value]) => value !== '' && value != null)),
)
export const collectBuilding = (ld_id: Id, building: BuildingDetails & NewPhotos) =>
  put(path`/hecai/Building/${ld_id}`, building)

// Houses

export interface HouseDetails {
  hs_user_type: Code
  bdc: string
  bdc_flag: Flag
  no_bdc_reason: Code
  empty_flag: Flag
  empty_reason: string
}

export interface HousePlace {
  hs_bzdz: string
  /** Staircase unit, floor and room. */
  dyh: number | string
  lch: number | string
  hsh: number | string
}

export interface NewHouse extends HouseDetails, HousePlace {
  /** The building's address. */
  lddz: string
  hs_code: string
}

export interface HouseRecord extends NewHouse, StoredPhotos {
  hs_id: Id
}

export const getHousesList = (query: Paging & { Ld_id: Id; UserId: Id }) =>
  getPage<HouseRecord>(path`/hecai/Houses/list`, query)
export const collectHouses = (hs_id: Id, house: HouseDetails & NewPhotos) => put(path`/hecai/Houses/${hs_id}`, house)
export const addHouses = (ld_id: Id, house: NewHouse & NewPhotos) => post(path`/hecai/Houses/${ld_id}`, house)

// The persons of a house

export interface PersonDetails {
  /** Name, mobile number, kind and number of the identity document. */
  xm: string
  sjhm: string
  zjlx: Code
  gmsfhm: string
  xb: '男' | '女' | ''
  /** Date of birth, nationality, native place, ethnic group, education. */
  csrq: string
  gj: string
  jg: Code
  mz: Code
  whcd: Code
  /** Kind of resident. */
  rklx: Code
  /** "0" own home, "1" rented */
  jzlx: string
}

export interface PopulationRecord extends PersonDetails {
  id: Id
}

export const getPopulationList = (query: Paging & { UserId: Id; Hs_id: Id }) =>
  getPage<PopulationRecord>(path`/hecai/Population/list`, query)
export const addPopulation = (hs_id: Id, person: PersonDetails) => post(path`/hecai/Population/${hs_id}`, person)
export const collectPopulation = (id: Id, person: PersonDetails) => put(path`/hecai/Population/${id}`, person)
export const deletePopulation = (id: Id) => del(path`/hecai/Population/${id}`, {})

// The units (enterprises) of a house

export interface UnitDetails {
  /** Unified social credit code, name, legal representative. */
  tyshxydm: string
  jgmc: string
  zrrxm: string
  /** Dates of establishment and approval. */
  clrq: string
  hzrq: string
  /** State, registration authority, kind of unit, kind of enterprise. */
  jyzt: string
  djjgmc: string
  dwlx: Code
  qylx: string
  /** Registered domicile and capital, business scope. */
  zcdz: string
  zczj: string
  jyfw: string
  remark: string
}

export interface UnitRecord extends UnitDetails {
  id: Id
  /** The house that the unit is linked to, if any, and its address. */
  hs_id?: Id | null
  bzdz?: string
}

/** The units of a house (`Hs_id`), those with a credit code or a name, or all. */
export interface UnitQuery extends Partial<Paging> {
  UserId: Id
  Hs_id?: Id
  Tyshxydm?: string
  Zcmc?: string
}

export const getUnitList = (query: UnitQuery) => getPage<UnitRecord>(path`/hecai/Unit/list`, query)
/** A unit has one photo at most: its path, or an empty text. */
export const collectUnit = (id: Id, unit: UnitDetails & { zImagePath: string }) => put(path`/hecai/Unit/${id}`, unit)
export const deleteUnit = (id: Id) => del(path`/hecai/Unit/${id}`, {})
export const associate = (hs_id: Id, unitId: Id) => get(path`/hecai/Unit/associate/${hs_id}/${unitId}`, {}, { isWrite: true })
export const cancelAssociate = (hs_id: Id, unitId: Id) =>
  get(path`/hecai/Unit/cancelassociate/${hs_id}/${unitId}`, {}, { isWrite: true })

// Relief

interface ReliefTask {
  id: Id
  mj_check_status: CheckStatus
}

/** Done and, with a "t", all tasks of each kind. */
export interface ReliefStatistics {
  ld: number
  tLd: number
  hs: number
  tHs: number
  dw: number
  tDw: number
  rk: number
  tRk: number
}

export interface ReliefBuilding extends BuildingDetails {
  /** Kind of structure, for structures only. */
  gz_type: Code
}

export interface ReliefLdRecord extends ReliefTask, ReliefBuilding, StoredPhotos {}

export interface ReliefHsRecord extends ReliefTask, HouseDetails, HousePlace, StoredPhotos {}

export interface ReliefUnit {
  tyshxydm: string
  zcdz: string
  /** The result; empty while there is none. */
  jj_result: Code
}

export interface ReliefDwRecord extends ReliefTask, ReliefUnit {
  bzdz: string
  jgmc: string
}

export interface ReliefPerson extends Omit<PersonDetails, 'sjhm' | 'jg'> {
  /** Addresses: registered, on the document, present. */
  hjdz: string
  zjdz: string
  xzdz: string
  /** The result. */
  jj_reason: Code
  /** Why the person doesn't live here, and the address of the other house. */
  move_reason: string
  change_hs_id: string
}

export interface ReliefRkRecord extends ReliefTask, ReliefPerson {
  sjhm: string
  hs_bzdz: string
}

export type ReliefQuery = Partial<Paging> & { UserId: Id }

export const getReliefTaskStatistics = () => get<ReliefStatistics>(path`/hecai/Statistics`)
export const getReliefLdList = (query: ReliefQuery) => getPage<ReliefLdRecord>(path`/hecai/ReliefLd/list`, query)
export const getReliefHsList = (query: ReliefQuery) => getPage<ReliefHsRecord>(path`/hecai/ReliefHs/list`, query)
export const getReliefDwList = (query: ReliefQuery) => getPage<ReliefDwRecord>(path`/hecai/ReliefDw/list`, query)
export const getReliefRkList = (query: ReliefQuery) => getPage<ReliefRkRecord>(path`/hecai/ReliefRk/list`, query)
/** Marks the building's address as not existing. */
export const markBuilding = (id: Id) => get(path`/hecai/ReliefLd/${id}`, {}, { isWrite: true })
export const reliefLd = (id: Id, building: ReliefBuilding & NewPhotos) => put(path`/hecai/ReliefLd/${id}`, building)
export const reliefHs = (id: Id, house: HouseDetails & NewPhotos) => put(path`/hecai/ReliefHs/${id}`, house)
export const deleteReliefHs = (id: Id) => del(path`/hecai/ReliefHs/${id}`)
export const reliefDW = (id: Id, unit: ReliefUnit & { id: Id }) => put(path`/hecai/ReliefDw/${id}`, unit)
export const reliefRk = (id: Id, person: ReliefPerson) => put(path`/hecai/ReliefRk/${id}`, person)
