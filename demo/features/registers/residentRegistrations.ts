/*
 * Lets grid members work through the registrations of their place: list the unbound ones, mark
 * them as ignored, delete them, look for people who resemble them, and bind them. Everything
 * happens on the one `registrations` array of the caller's place. A registration counts as waiting
 * while it has no `boundTo`, and the routes that change one fetch it through `waitingWith`, so a
 * bound one can no longer be ignored, deleted or bound again.
 */
import { Hono } from 'hono'
import { z } from 'zod'
import type { BindingCandidate, ResidentRegistration } from '../../../src/api/registers'
import { householdsOf } from '../../records/people'
import { refuse, type Caller, type Env } from '../../server/frame'
import { body, code, query, text, whole } from '../../server/input'
import { pageOf } from '../../server/paging'
import { allow } from '../../server/roles'

export interface Registration extends ResidentRegistration {
  boundTo?: Pick<BindingCandidate, 'id' | 'bindUserType'>
}

export type Villager = Omit<BindingCandidate, 'bindUserType'>

const waiting = ({ place }: Caller) => place.registrations.filter(one => !one.boundTo)

/**
 * Both sides are compared as text, because the value comes as a string from a query or path and as
 * a number from a checked body.
 */
function waitingWith(caller: Caller, key: 'id' | 'userId', value: unknown) {
  const registration = waiting(caller).find(one => String(one[key]) === String(value))
  if (!registration) throw refuse('该注册信息不存在或已绑定!', 404)
  return registration
}

/** The residents of the caller's grids and the villagers, with no more than it takes to recognise them. */
function candidatesOf(caller: Caller): BindingCandidate[] {
  // Copies only these fields, so whatever else a member record holds stays out of the answer. The
  // type is 1 for residents and 2 for villagers.
  const told = (bindUserType: 1 | 2) => ({ id, name, tel, address }: Villager) => ({ id, name, tel, address, bindUserType })
  return [...householdsOf(caller).flatMap(one => one.members).map(told(1)), ...caller.place.villagers.map(told(2))]
}

const search = z.object({ name: text, address: text, tel: text })

/**
 * An empty search word fits everybody, since every string includes ''. A person without a phone
 * drops out as soon as `wanted.tel` holds something.
 */
const fits = (wanted: z.output<typeof search>) => ({ name = '', address = '', tel = '' }: Villager) =>
  name.includes(wanted.name) && address.includes(wanted.address) && tel.includes(wanted.tel)

const binding = z.object({ id: whole, bindUserId: whole, bindUserType: code([1, 2]) })

/** Residents who registered themselves, until each is bound to a known person. */
export const residentRegistrations = new Hono<Env>()
  .use('/residentregistration/*', allow('GridMember'))

  .get('/residentregistration/notregistered', query(search), c =>
    c.json(pageOf(c, waiting(c.var).filter(fits(c.req.valid('query'))), 'pageSzie')))

  .patch('/residentregistration/ignore', c => {
    // Only sets a flag: the registration stays in the waiting list, which looks at `boundTo`
    // alone.
    waitingWith(c.var, 'id', c.req.query('id')).isIgnore = true
    return c.json({})
  })

  .delete('/residentregistration', c => {
    const { registrations } = c.var.place
    // `waitingWith` throws before `splice` runs and returns the very object in the array, so
    // `indexOf` can't give -1 and remove the last entry.
    registrations.splice(registrations.indexOf(waitingWith(c.var, 'userId', c.req.query('userId'))), 1)
    return c.json({})
  })

  .get('/residentregistration/similar', query(search.extend({ BindUserType: code([1, 2]) })), c => {
    const wanted = c.req.valid('query')
    return c.json(pageOf(c, candidatesOf(c.var).filter(one => one.bindUserType === wanted.BindUserType).filter(fits(wanted))))
  })

  .get('/residentregistration/similar/:id', c => {
    const { name, tel } = waitingWith(c.var, 'id', c.req.param('id'))
    // Name or phone is enough. The guards keep an empty or missing phone from matching everybody
    // else who has none.
    return c.json(candidatesOf(c.var).filter(one => (name && one.name === name) || (tel && one.tel === tel)))
  })

  .patch('/residentregistration/binding', body(binding), c => {
    const { id, bindUserId, bindUserType } = c.req.valid('json')
    const registration = waitingWith(c.var, 'id', id)
    // Id and type must both agree. Without a person the result is false, so unbound registrations
    // can be passed in as they are.
    const isMeant = (person?: Registration['boundTo']) => person?.id === bindUserId && person.bindUserType === bindUserType
    if (!candidatesOf(c.var).some(isMeant)) throw refuse('该人员不存在或不在您的管理范围内!', 404)
    if (c.var.place.registrations.some(one => isMeant(one.boundTo))) throw refuse('该人员已绑定其他账号!')
    registration.boundTo = { id: bindUserId, bindUserType }
    return c.json({})
  })
