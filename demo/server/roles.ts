// Who may call an operation.
import type { MiddlewareHandler } from 'hono'
import type { RoleTag } from '../../src/api/session'
import { refuse, type Env } from './frame'

/** Lets only logged-in users through. To the app, 402 means that its session has ended. */
export const loggedIn: MiddlewareHandler<Env> = async (c, next) => {
  const user = c.var.world.users.find(one => one.id === c.var.session.userId)
  if (!user) throw refuse('登录已失效,请重新登录!', 402)
  c.set('user', user)
  await next()
}

/** Lets only these roles through. */
export const allow = (...tags: RoleTag[]): MiddlewareHandler<Env> => async (c, next) => {
  if (!tags.some(tag => tag === c.var.user.role.tag)) throw refuse('您没有此操作的权限!', 403)
  await next()
}

/** Residents and the roles of other apps have accounts too. */
export const staffOnly = allow(
  'GridMember', 'PartyMember', 'CommunitySecretary', 'AdminMember', 'PartyBranch', 'PartyCommittee', 'GeneralPartyBranch',
  'ControlResponsiblePerson',
)
export const leadersOnly = allow('AdminMember', 'CommunitySecretary')
export const committeeOnly = allow('PartyCommittee')
