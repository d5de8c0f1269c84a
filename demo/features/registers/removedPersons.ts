/*
 * Lets grid members list the persons taken out of households, delete them for good or put them
 * back. Every route starts from removedOf, which leaves only persons whose former household lies
 * in a grid of the caller, so anyone else's are simply not found. Deleting and restoring both take
 * the person from the register first, and thus work once.
 */
import { Hono } from 'hono'
import type { RemovedPersonRecord } from '../../../src/api/registers'
import { ageOf } from '../../records/idNumber'
import { hasGrid, seesIdNumbers, type RemovedResident } from '../../records/people'
import { refuse, type Caller, type Env } from '../../server/frame'
import { pageOf } from '../../server/paging'
import { allow } from '../../server/roles'

/**
 * Counts on households staying in the place even when their last person has left.
 */
const homeOf = ({ place }: Caller, { familyId }: RemovedResident) => place.households.find(one => one.id === familyId)!

const removedOf = (caller: Caller) => caller.place.removedMembers.filter(one => hasGrid(caller, homeOf(caller, one).gridId))

/**
 * The whole person is spread first, so that the idNumber below can blank out the real one. Without
 * a birthday there is no age.
 */
const recordOf = (caller: Caller, person: RemovedResident): RemovedPersonRecord => ({
  ...person,
  idNumber: seesIdNumbers(caller) ? person.idNumber : '',
  age: person.birthday ? ageOf(person.birthday) : undefined,
  gridName: caller.place.grids.find(one => one.id === homeOf(caller, person).gridId)?.name,
})

function takeFromRegister(caller: Caller, id: string) {
  const person = removedOf(caller).find(one => one.id === Number(id))
  if (!person) throw refuse('该移除人员不存在或不在您的网格内!', 404)
  // The register is replaced by a new array, so it has to be read from the place again after this
  // call.
  caller.place.removedMembers = caller.place.removedMembers.filter(one => one !== person)
  return person
}

/** Who was taken out of a household of the caller's grids. Their labels are kept until they are deleted for good. */
export const removedPersons = new Hono<Env>()
  .use('/removemember/*', allow('GridMember'))

  .get('/removemember/list', c => {
    const { name = '' } = c.req.query()
    return c.json(pageOf(c, removedOf(c.var).filter(one => one.name.includes(name)).map(one => recordOf(c.var, one))))
  })

  .delete('/removemember/:id', c => {
    const { place } = c.var
    const { id } = takeFromRegister(c.var, c.req.param('id'))
    // The labels go only here. A restored person finds theirs still held.
    place.heldLabels = place.heldLabels.filter(one => one.memberId !== id)
    return c.json({})
  })

  .patch('/removemember/:id', c => {
    const person = takeFromRegister(c.var, c.req.param('id'))
    // eslint-disable-next-line @typescript-eslint/no-unused-vars -- what tells of the removal stays behind
    const { familyId, removeType, removeReason, operationName, ...resident } = person
    const { members } = homeOf(c.var, person)
    // Without familyId and the details of the removal. The person lands at the end and is then
    // sorted in by id: 1 and 3 with a returning 2 become 1, 2, 3.
    members.push(resident)
    members.sort((a, b) => a.id - b.id) // the order of their registration, which decides between two heads
    return c.json({})
  })
