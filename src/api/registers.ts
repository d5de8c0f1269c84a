import { del, get, getPage, patch, post } from './request'
import { inCommunity } from './path'
import type { PersonRecord, RemoveType } from './household'
import type { Id, LowerPaging, Paging } from './records'

/** A party member's QR code, with the telephone and the area that they serve. */
export interface QrCodeRecord {
  id: number
  serialNumber?: string
  gridName?: string
  gridMemberName?: string
  partyMemberName?: string
  partyMemberTel?: string
  tel?: string
  address?: string
  qrCodePicture?: string
}

export interface QrCodeEntry {
  /** The party member's `userId`. */
  partyMemberId: Id
  tel: string
  address: string
}

/** A grid member's timed access to sensitive data. */
export interface AccessGrant {
  /** The grid member's user id. */
  gridMemberId: Id
  gridMemberName?: string
  /** In minutes; nothing or 0: no access. */
  remainingTime?: number | null
}

/** `accessTime` in hours. */
export interface GrantRequest {
  ids: Id[]
  accessTime: number
}

/** A grid member's request to export a table or to remove persons. */
export interface ExportRequestRecord {
  id: Id
  gridMemberName: string
  /** The table concerned. */
  object: string
  /** 1: export, 2: removal. */
  recordType: 1 | 2
  content: string
  reason?: string
  createDate: string
  /** Nothing: not yet decided. */
  isAgreed?: boolean | null
}

export interface StoreRecord {
  id: number
  storeName?: string
  address?: string
  gridName?: string
  businessLicenseImagePath?: string[]
  storesPanoramicImagePath?: string[]
  // a rented shop
  /** The tenant, with `idNumber` and `tel`. */
  name?: string
  idNumber?: string
  tel?: string
  businessLicense?: string
  lessorName?: string
  lessorTel?: string
  validityContract?: string
  contractExpirationDate?: string
  /** Whether the store is under special watch. */
  isEmphasis?: boolean
  pointType?: string
  dutyUnit?: string
  comment?: string
  idCardImagePath?: string[]
  contractImagePath?: string[]
  paymentRecordImagePath?: string[]
  // an enterprise or institution
  /** 1: enterprise, 2: public institution. */
  enterpriseType?: number
  registrationNumber?: string
  legalPerson?: string
  employeeModels?: StoreEmployee[]
  houseNumberPhotoImagePath?: string[]
}

export interface StoreEmployee {
  name?: string
  idNumber?: string
  placeOfDomicile?: string
  tel?: string
}

/** A person removed from a household, as they were then. */
export interface RemovedPersonRecord extends PersonRecord {
  id: number
  gridName?: string
  /** Who removed the person. */
  operationName?: string
  removeType: RemoveType
  removeReason: string
}

/** A resident who registered in the app and waits to be matched with a known person. */
export interface ResidentRegistration {
  id: number
  userId: Id
  name?: string
  tel?: string
  address?: string
  /** How many pieces of information the person has sent in. */
  infoNumber?: number
  isIgnore?: boolean
}

/** 1: resident, 2: villager. */
export type BindUserType = 1 | 2

/** A known person who may be the registered one. */
export interface BindingCandidate {
  id: number
  name?: string
  tel?: string
  address?: string
  bindUserType: BindUserType
}

interface PersonSearch {
  name?: string
  address?: string
  tel?: string
}

// QR codes

export const getQrCodeList = (query: Paging & { Address: string }) =>
  getPage<QrCodeRecord>(inCommunity`/qrcodeinfo/list`, query)
/** An answer without `serialNumber` means that the code no longer exists. */
export const getQrCodeContent = (serialNumber: string) =>
  get<Partial<QrCodeRecord>>(inCommunity`/public/qrcodeinfo/serialnumber?serialNumber=${serialNumber}`)
export const addQrCode = (code: QrCodeEntry) => post(inCommunity`/qrcodeinfo`, code)
export const changeQrCode = (id: Id, code: QrCodeEntry) => patch(inCommunity`/qrcodeinfo/${id}`, code)
export const delQrCode = (id: Id) => del(inCommunity`/qrcodeinfo/${id}`)

// Access to sensitive data

export const authorizationList = (query: Paging) =>
  getPage<AccessGrant>(inCommunity`/gridmemberpermissions`, query)
export const getGridmemberPermissions = (query: LowerPaging) =>
  getPage<AccessGrant>(inCommunity`/gridmemberpermissions`, query)
export const giveAuthor = (grant: GrantRequest) => patch(inCommunity`/gridmemberpermissions/authorization`, grant)
/** Extends access that is still running. */
export const addAuthor = (grant: GrantRequest) => patch(inCommunity`/gridmemberpermissions/additional`, grant)
export const delAuthor = (members: { ids: Id[] }) => patch(inCommunity`/gridmemberpermissions/ban`, members)

// Requests to export data or to remove persons

/** `Guid` is the text of the scanned code. */
export const exportList = (query: { Guid: string }) =>
  getPage<ExportRequestRecord>(inCommunity`/gridmemberrecord`, query)
export const exportAuthor = (id: Id, decision: { isAgreed: boolean }) =>
  patch(inCommunity`/gridmemberrecord/${id}?id=${id}`, decision)
/** False means that the caller may remove persons, true that they may not. */
export const getGridMemberRemovePermission = () => get<boolean>(inCommunity`/gridmemberrecord/removepermissions`)

// Stores

export const getStoresMemberList = (query: LowerPaging & { storeName?: string }) =>
  getPage<StoreRecord>(inCommunity`/storesmember/list`, query)
export const getStoresMemberDetails = (id: Id) => get<StoreRecord>(inCommunity`/storesmember/details?id=${id}`)
export const deleteStoreMember = (id: Id) => del(inCommunity`/storesmember/${id}`)

// Removed persons

export const getRemoveMemberList = (query: LowerPaging & { name?: string }) =>
  getPage<RemovedPersonRecord>(inCommunity`/removemember/list`, query)
export const deletePersonMember = (id: Id) => del(inCommunity`/removemember/${id}`)
/** Puts the person back into the household. */
export const resetPersonMember = (id: Id) => patch(inCommunity`/removemember/${id}`)

// Residents who registered themselves

/** The server reads the page size under this spelling only. */
export const getNotregisteredList = (query: { page: number; pageSzie: number } & PersonSearch) =>
  getPage<ResidentRegistration>(inCommunity`/residentregistration/notregistered`, query)
/** Whom the server takes the registered person to be. When it knows nobody, it may answer with no list at all. */
export async function getSimilarPerson(id: Id) {
  const persons = await get<BindingCandidate[] | null>(inCommunity`/residentregistration/similar/${id}`)
  return Array.isArray(persons) ? persons : []
}
export const getSimilarList = (query: LowerPaging & { BindUserType: BindUserType } & PersonSearch) =>
  getPage<BindingCandidate>(inCommunity`/residentregistration/similar`, query)
export const updateBinding = (binding: { id: Id; bindUserId: Id; bindUserType: BindUserType }) =>
  patch(inCommunity`/residentregistration/binding`, binding)
export const ignoreResidentRegistration = (id: Id) => patch(inCommunity`/residentregistration/ignore?id=${id}`)
export const deleteResidentRegistration = (userId: Id) => del(inCommunity`/residentregistration?userId=${userId}`)
