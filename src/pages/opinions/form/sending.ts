// The way of each kind of opinion to the server: as JSON, or as an upload when it has photos.
import { DJMYgridders, DJMYgridders2, DJMYpolitical, DJMYpolitical2 } from '@/api/logs'
import {
  AddMinyiFile, AddMinyiFilePublic, addMinyi, addMinyiPublic, updateOpinionDemandsByGridmember,
  updateOpinionDemandsNoFilesByGridmember,
} from '@/api/opinion'
import { sendWithPhotos } from '@/composables/sendWithPhotos'
import { storage } from '@/platform/storage'
import { contentOf, type Draft } from './draft'

/**
 * A function, not a constant, so that each sending uses whoever is stored at that moment.
 */
const userId = () => storage.get('user')?.id ?? ''

/**
 * The key matters: it is the name of the field under which the files are uploaded.
 */
const photosOf = ({ pictureImagePath }: Draft) => ({ pictureImagePath })

/**
 * The remark and the text reach the server as one string: 基本信息不准确 and 修灯 become 基本信息不准确，修灯.
 */
function opinionOf(draft: Draft) {
  const { partiesName, partiesTel, partiesAddress } = draft
  return { partiesName, partiesTel, partiesAddress, specificContent: contentOf(draft) }
}

/**
 * The JSON call states an empty list of photos; the upload leaves that key out of its fields,
 * since the files travel beside them.
 */
export function sendForResident(draft: Draft) {
  const fields = opinionOf(draft)
  return sendWithPhotos(
    photosOf(draft),
    () => addMinyi(userId(), { ...fields, pictureImagePath: [] }),
    (files, several) => AddMinyiFile(userId(), files, fields, several),
  )
}

/**
 * This endpoint wants the same person under shorter names, and its JSON body has no key for
 * photos.
 */
export function sendForCommunity(draft: Draft) {
  const { partiesName: name, partiesTel: tel, partiesAddress: address } = draft
  const fields = { specificContent: contentOf(draft), name, address, tel }
  return sendWithPhotos(
    photosOf(draft),
    () => addMinyiPublic(userId(), fields),
    (files, several) => AddMinyiFilePublic(userId(), files, fields, several),
  )
}

export function sendPublicDemand(draft: Draft) {
  // The user's id goes in the body here, whereas the two senders above pass it as an argument of
  // its own.
  const fields = { ...opinionOf(draft), gridMemberUserId: userId() }
  return sendWithPhotos(
    photosOf(draft),
    () => updateOpinionDemandsNoFilesByGridmember(fields),
    (files, several) => updateOpinionDemandsByGridmember(files, fields, several),
  )
}

/** A demand is noted on the resident; each role has its own two calls for that. */
const demandBy = (plain: typeof DJMYgridders2, upload: typeof DJMYgridders) => (draft: Draft) => {
  // residentsId is kept out of the fields because it says whose record is changed and is passed
  // separately. isAnonymous is 0 or 1 in the draft and a boolean for the server.
  const { residentsId, gender, appAppealType, isAnonymous, occurrenceTime } = draft
  const fields = {
    ...opinionOf(draft), gender, appAppealType, anonymousOrNot: !!isAnonymous, needFollowUp: false, occurrenceTime,
  }
  return sendWithPhotos(
    photosOf(draft),
    () => plain(residentsId, { ...fields, pictureImagePath: [] }),
    (files, several) => upload(residentsId, files, fields, several),
  )
}

export const sendGridMembersDemand = demandBy(DJMYgridders2, DJMYgridders)
export const sendPartyMembersDemand = demandBy(DJMYpolitical2, DJMYpolitical)
