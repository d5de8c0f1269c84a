/*
 * Serves the households of a community over HTTP: lists, totals and single households to read, and
 * the registration, correction and removal of persons. A request first narrows the data to what
 * the caller may reach, through householdsOf, residentOf or hasGrid. Rows then leave through rowOf
 * and recordsOf, which blank identity numbers for callers who may not see them. Writes change the
 * shared objects under the caller's place directly, and form values reach a resident through
 * fillIn. The label and access routers are mounted last, on the same root.
 */
import { Hono } from 'hono'
import { z } from 'zod'
import type { FamilyMemberRecord, HouseholdCounts, HouseholdRow, PersonRecord } from '../../../src/api/household'
import { ageOf, toldBy } from '../../records/idNumber'
import { hasGrid, householdsOf, residentOf, seesIdNumbers, type Household, type Resident } from '../../records/people'
import { newPersonForm, personForm } from '../../records/personForm'
import { roundOf } from '../../records/work'
import { refuse, type Caller, type Env } from '../../server/frame'
import { newId } from '../../server/ids'
import { body, code, filled, listOf } from '../../server/input'
import { mapPage, pageOf } from '../../server/paging'
import { allow } from '../../server/roles'
import { sum } from '../../server/sum'
import { serverTime } from '../../server/time'
import type { Place } from '../../world'
import { access } from './access'
import { labels } from './labels'

/**
 * Code 1 marks a head. Nothing here ensures exactly one per household, so the code below copes
 * with none and with several.
 */
const isHead = (resident: Resident) => resident.relationshipToFamilyHead === 1

/** Whoever stands for the household in lists: the head that was noted last, or the first person where there is none. */
export const headOf = ({ members }: Household) => members.findLast(isHead) ?? members[0]!

const ageNow = ({ birthday }: Resident) => birthday ? ageOf(birthday) : undefined

const gridNameOf = (place: Place, { gridId }: Household) => place.grids.find(one => one.id === gridId)?.name

/**
 * One list row stands for a whole household, described by its head. Both id and residentsId carry
 * the household's id, not the head's.
 */
export function rowOf(caller: Caller, household: Household): HouseholdRow {
  const { place } = caller
  const head = headOf(household)
  return {
    id: household.id,
    residentsId: household.id,
    name: head.name,
    gender: head.gender,
    age: ageNow(head),
    idNumber: seesIdNumbers(caller) ? head.idNumber : '',
    tel: head.tel,
    address: head.address,
    gridName: gridNameOf(place, household),
    communityName: place.community.name,
    partyMemberName: place.partyMembers.find(one => one.userId === household.partyMemberId)?.name,
    isTemperatureNormal: household.isTemperatureNormal,
  }
}

/** The household's persons, as far as the caller may know them; the others name their head by its identity number. */
export function recordsOf(caller: Caller, household: Household): FamilyMemberRecord[] {
  const head = headOf(household)
  // A hidden number goes out as an empty string. It may come back that way in a form, which is why
  // fillIn skips an empty idNumber.
  const secret = (idNumber?: string) => seesIdNumbers(caller) ? idNumber : ''
  // The spread must come first: placed after the masked fields, it would put the stored number
  // back. For a head with number A and a wife, the wife's logicFamilyId is A and the head's is
  // empty. Where nobody is head, headOf falls back to the first person, isHead fails, and it is
  // empty throughout.
  return household.members.map(member => ({
    ...member,
    age: ageNow(member),
    familyId: household.id,
    gridId: household.gridId,
    gridName: gridNameOf(caller.place, household),
    idNumber: secret(member.idNumber),
    logicFamilyId: isHead(head) && !isHead(member) ? secret(head.idNumber) : '',
  }))
}

/** The search of lists and totals. Who may not see identity numbers can't guess one part by part either. */
function search(caller: Caller, { Name = '', Address = '', Tel = '', IdNumber = '' }: Record<string, string>) {
  // With the filter 1980, a caller who sees numbers finds those containing 1980; anyone else needs
  // the complete number. An empty filter lets every household through.
  const hasNumber = (idNumber = '') =>
    !IdNumber || (seesIdNumbers(caller) ? idNumber.includes(IdNumber) : idNumber === IdNumber)
  // Only the head is compared, so a household can't be found by the name or phone of another
  // member.
  return householdsOf(caller).filter(household => {
    const { name, address = '', tel = '', idNumber } = headOf(household)
    return name.includes(Name) && address.includes(Address) && tel.includes(Tel) && hasNumber(idNumber)
  })
}

/** The households that a party member has visited in this cycle. */
const visitedBy = ({ user, place }: Caller) => roundOf(place, user.id).done.map(one => one.id)

const formFields = personForm.keyof().options

/** Takes over what was filled in. An empty identity number was only hidden from whoever filled in the form. */
export function fillIn(resident: Resident, form: Partial<PersonRecord>, fields: readonly (keyof PersonRecord)[] = formFields) {
  // A field that is absent from the form keeps its stored value, while an empty string overwrites
  // it, except for idNumber.
  const given = fields.filter(key => form[key] !== undefined && (key !== 'idNumber' || form.idNumber))
  // Changes the resident in place and returns the same object. What toldBy derives from a new
  // number is spread after the form's values and so wins over them.
  return Object.assign(resident, Object.fromEntries(given.map(key => [key, form[key]])), {
    ...given.includes('idNumber') && toldBy(form.idNumber),
    lastUpdateTime: serverTime(),
  })
}

const newResident = (form: PersonRecord) => fillIn({ id: newId(), name: form.name }, form)

const registration = newPersonForm.extend({ familyMembers: listOf(newPersonForm) })
const removal = z.object({ removeType: code([1, 2], '请将信息补充完整'), removeReason: filled('请将信息补充完整') })

/** Whether others would stay behind without a head. */
function isNeededIn({ members }: Household, resident: Resident) {
  // A head with a wife can't go, a head living alone can, and of two heads either one can.
  const others = members.filter(one => one !== resident)
  return isHead(resident) && others.length > 0 && !others.some(isHead)
}

/** The households of a community and the people in them. */
export const households = new Hono<Env>()
  .get('/mobileterminal/list', c => {
    // Only the exact text "true" leaves out visited households. They are dropped before paging, so
    // that pages are cut from what remains.
    const visited = c.req.query('IsNotVisit') === 'true' ? visitedBy(c.var) : []
    const found = search(c.var, c.req.query()).filter(one => !visited.includes(one.id))
    const page = pageOf(c, found)
    return c.json(mapPage(page, one => rowOf(c.var, one)))
  })

  .get('/mobileterminal/household/count', c => {
    const found = search(c.var, c.req.query())
    const people = found.flatMap(one => one.members)
    // Counts how often each number occurs; persons without one are left out. The repeat count adds
    // up persons, not numbers: A, A, B, C, C, C gives 2 + 3 = 5.
    const seen = new Map<string, number>()
    for (const { idNumber } of people) if (idNumber) seen.set(idNumber, (seen.get(idNumber) ?? 0) + 1)
    return c.json<HouseholdCounts>({
      residentsCount: found.length,
      peopleCount: people.length,
      idCardRepeatCount: sum([...seen.values()].filter(times => times > 1)),
    })
  })

  .get('/mobileterminal/visited', c => c.json(visitedBy(c.var)))

  .get('/mobileterminal/:id{[0-9]+}', c => {
    // The pattern takes digits only, so paths such as /mobileterminal/visited or
    // /mobileterminal/metas don't end up here. An unknown or unreachable household gives an empty
    // list, not a 404.
    const found = householdsOf(c.var).find(one => one.id === Number(c.req.param('id')))
    return c.json(found ? recordsOf(c.var, found) : [])
  })

  .put('/mobileterminal/member/:id', allow('GridMember', 'PartyMember'), body(personForm), c => {
    const { resident } = residentOf(c.var, c.req.param('id'))
    const form = c.req.valid('json')
    // Whoever can't see numbers may still supply a missing one, but not replace a stored one. An
    // empty number passes and changes nothing.
    if (form.idNumber && resident.idNumber && !seesIdNumbers(c.var)) throw refuse('您没有修改身份证号的权限!', 403)
    // For a party member, other submitted fields are ignored without an error.
    fillIn(resident, form, c.var.user.role.tag === 'PartyMember' ? ['tel', 'temperatureDetection'] : formFields)
    return c.json({})
  })

  .post('/family', allow('GridMember'), body(registration), c => {
    const gridId = Number(c.req.query('gridId'))
    if (!hasGrid(c.var, gridId)) throw refuse('请选择您负责的网格!')
    const { familyMembers, ...head } = c.req.valid('json')
    // The outer form describes the head. The code 1 is set after the spread, so it overrides any
    // relationship that was sent.
    const members = [{ ...head, relationshipToFamilyHead: 1 }, ...familyMembers].map(newResident)
    c.var.place.households.unshift({ id: newId(), gridId, isTemperatureNormal: false, members })
    return c.json({})
  })

  .post('/family/:id/member', allow('GridMember'), body(newPersonForm), c => {
    const found = householdsOf(c.var).find(one => one.id === Number(c.req.param('id')))
    if (!found) throw refuse('该住户不存在或不在您的网格内!', 404)
    found.members.push(newResident(c.req.valid('json')))
    return c.json({})
  })

  .delete('/family/member/:id', allow('GridMember'), body(removal), c => {
    const { user, place } = c.var
    const { household, resident } = residentOf(c.var, c.req.param('id'))
    const { removeType, removeReason } = c.req.valid('json')
    if (isNeededIn(household, resident)) throw refuse('该户还有其他成员,不能移除户主!')
    // Relies on residentOf handing out the stored object: indexOf compares by identity, and -1
    // would cut off the last member instead.
    household.members.splice(household.members.indexOf(resident), 1)
    // The household's id is copied in because the removed person is no longer reachable through
    // any household.
    place.removedMembers.unshift({
      ...resident, familyId: household.id, removeType, removeReason, operationName: user.nickname,
    })
    return c.json({})
  })

  // asks the other way round: true means that the caller may remove nobody
  .get('/gridmemberrecord/removepermissions', c => c.json(c.var.user.role.tag !== 'GridMember'))

  // writes, although it is a GET; the path is spelled so
  .get('/family/comfirm', allow('GridMember'), c => {
    residentOf(c.var, c.req.query('id')).resident.lastUpdateTime = serverTime()
    return c.json({})
  })

  .get('/vacanthousing/list', allow('GridMember', 'PartyMember', 'AdminMember', 'CommunitySecretary'), c => {
    const { Address = '' } = c.req.query()
    // A house without an address is left out even when no search text is given.
    return c.json(pageOf(c, c.var.place.vacantHouses.filter(one => one.address?.includes(Address))))
  })

  .route('/', labels)
  .route('/', access)
