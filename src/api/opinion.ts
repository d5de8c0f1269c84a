// Public opinions (民意, minyi) and the snapshots that residents send in (随手拍, suishoupai).
import { del, get, getPage, patch, post, upload, type UploadFiles } from './request'
import { inCommunity } from './path'
import type { Id, Paging } from './records'
import type { InitiationType } from './taskcenter'

export interface OpinionRecord {
  id: Id
  createDate: string
  /** As a task's; also 20, volunteer service among residents. */
  taskType: number
  /** 1 awaiting review, 20 being handled, 30 done, 40 ignored. */
  taskStatus: number
  /** The task made of the opinion; empty until it is taken up. */
  taskCenterId?: Id | null
  taskNumber?: string | null
  partiesName: string
  partiesTel: string
  partiesAddress: string
  specificContent: string
  pictureImagePath?: string[]
  /** Files of the one who handled it. */
  attachment?: string[]
  result?: string | null
  ignoreReason?: string | null
  taskInitiationType?: InitiationType
  taskCompletionTime?: string | null
  tasksPeopleNumber?: number | null
  // Who has rated the task; servers send either form
  partyMemberIsEvaluation?: boolean | 0 | 1
  residentsIsEvaluation?: boolean | 0 | 1
  adminIsEvaluation?: boolean | 0 | 1
}

export interface SnapshotRecord {
  id: Id
  time: string
  name: string
  tel: string
  address: string
  describe: string
  video?: string | null
  videoThumbnailImagePath?: string | null
  pictureImagePath: string[]
  /** 0 and 1 await verification, 2 is verified. */
  taskStatus: number
  /** The verdict, once verified. */
  isTrue?: boolean | null
  /** 0 undecided, 1 published, 2 not published. */
  pushStatus: 0 | 1 | 2
}

/** An opinion as the simple form writes it. */
export interface OpinionBody {
  partiesName: string
  partiesTel: string
  partiesAddress: string
  specificContent: string
  pictureImagePath: string[]
}

/** An opinion that the community enters on behalf of a resident. */
export type ResidentOpinion = {
  specificContent: string
  name: string
  address: string
  tel: string
}

/** A need of the public rather than of one household. */
export type GridPublicDemand = {
  partiesName: string
  partiesTel: string
  partiesAddress: string
  specificContent: string
  gridMemberUserId: Id
}

// Opinions

/** Without a page number the whole list comes, unless the server has a page size of its own; the keys are then in lower case. */
export const getMinyi = (
  query: (Paging & ({ TaskStatus: number } | { UserId: Id; PerformanceAppraisalCycleId: Id }))
    | { pageSize: number; taskStatus: number; page?: number },
) => getPage<OpinionRecord>(inCommunity`/publicopiniondemands/list`, query)

export const addMinyi = (userId: Id, body: OpinionBody) =>
  post(inCommunity`/publicopiniondemands?UserId=${userId}`, body)

export const AddMinyiFile = (
  userId: Id, files: UploadFiles, form: Omit<OpinionBody, 'pictureImagePath'>, unifileArr?: string | null,
) => upload(inCommunity`/publicopiniondemands?UserId=${userId}`, files, form, false, null, unifileArr)

export const addMinyiPublic = (userId: Id, body: ResidentOpinion) =>
  post(inCommunity`/public/publicopiniondemands/resident?UserId=${userId}`, body)

export const AddMinyiFilePublic = (
  userId: Id, files: UploadFiles, form: ResidentOpinion, unifileArr?: string | null,
) => upload(
  inCommunity`/public/publicopiniondemands/resident?UserId=${userId}`, files, form, false, null, unifileArr,
)

export const deleteminyi = (id: Id) => del(inCommunity`/publicopiniondemands/${id}`)

export const updateOpinionDemandsNoFilesByGridmember = (body: GridPublicDemand) =>
  post(inCommunity`/publicopiniondemands/gridtaskcenter`, body)

export const updateOpinionDemandsByGridmember = (
  files: UploadFiles, form: GridPublicDemand, unifileArr?: string | null,
) => upload(inCommunity`/publicopiniondemands/gridtaskcenter`, files, form, false, null, unifileArr)

// Snapshots

export const getSuishoupaiList = (query: Paging) =>
  getPage<SnapshotRecord>(inCommunity`/takepictures/list`, query)

export const getSuishoupai = (query: object) => get(inCommunity`/takepictures/list/istrue`, query)

export const isTrueSuishoupai = (id: Id, body: { isTrue: true } | { isTrue: false; reason: string }) =>
  patch(inCommunity`/takepictures/${id}/verify?id=${id}`, body)

/** 1 publishes the snapshot, 2 does not. */
export const isPushSuishoupai = (id: Id, body: { pushStatus: 1 | 2 }) =>
  patch(inCommunity`/takepictures/${id}/ispush`, body)

/** Snapshots are verified in the app only under rule 1. */
export const getAuditRule = () => get<{ rule: number }>(inCommunity`/takepictures/auditrule`)
