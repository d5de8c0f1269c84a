import { z } from 'zod'
import type { PersonRecord } from '../../src/api/household'
import { filled, whole } from '../server/input'

const words = z.string()

/** The server's own knowledge: a form may send it back, but can't change it. */
type ServersOwn = 'gender' | 'age' | 'birthday' | 'flowRegion' | 'province' | 'city' | 'liveDate'

/** What a form may say of a person, each field only if it likes. */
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
} satisfies { [Field in Exclude<keyof PersonRecord, ServersOwn>]: z.ZodType<PersonRecord[Field]> }).partial()

/** Somebody new must be recognisable. */
export const newPersonForm = personForm.extend({
  name: filled('请填写姓名!'),
  idNumber: z.string('请填写正确的身份证!').length(18, '请填写正确的身份证!'),
})
