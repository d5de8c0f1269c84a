import { z } from 'zod'
import { filled, whole } from '../server/input'

const words = z.string()

/** What a form may say of a person, each field only if it likes; whatever else it sends back is the server's own knowledge. */
export const personForm = z.object({
  name: filled('请填写姓名!'),
  idNumber: words,
  national: words,
  address: words,
  tel: words,
  placeOfDomicile: words,
  placeOfDomicileStatus: whole,
  residentialType: whole,
  newLiveType: whole,
  relationshipToFamilyHead: whole,
  educationLevel: whole,
  maritalStatus: whole,
  politicalStatus: whole,
  workUnits: words,
  position: words,
  comment: words,
  temperatureDetection: whole,
}).partial()

/** Somebody new must be recognisable. */
export const newPersonForm = personForm.extend({
  name: filled('请填写姓名!'),
  idNumber: z.string('请填写正确的身份证!').length(18, '请填写正确的身份证!'),
})
