// The user's open work: who counts what, and where the count is kept.
import { gridUndo } from '@/api/logs'
import {
  dangyuanList, partyBranchUndo, partyUndo, type PartyMemberRecord, type ToDoCounts,
} from '@/api/organisation'
import type { Id } from '@/api/records'
import type { RoleTag, UserRecord } from '@/api/session'
import { storage } from '@/platform/storage'
import { $tip } from '@/platform/toast'
import { failureText } from '@/units/failure'
import { showToDoCount } from './badge'
import { gridOf } from './grid'
import { getOwn, isLoggedIn, setOwn } from './own'

/** Whose work is counted. */
interface Subject {
  id?: Id
  /** The user's own record, for a party member. */
  member?: PartyMemberRecord
}

interface Work {
  /** Without a subject there is nothing to count. */
  find(user: UserRecord): Promise<Subject | undefined>
  count(subject: Subject, user: UserRecord): Promise<void>
  kept(): number | undefined
}

const sumOf = ({ notVisitNumber, notCompleteNumber }: ToDoCounts) => notVisitNumber + notCompleteNumber

/** Roles that are not here have no count. */
const works: Partial<Record<RoleTag, Work>> = {
  PartyMember: {
    async find({ id }) {
      const { data: [member] } = await dangyuanList({ UserId: id })
      if (!member) throw new Error('no party member')
      return { id: member.id, member }
    },
    count: async ({ id }, user) => setOwn('untodoNumber', user.id, await partyUndo(id!)),
    kept: () => { const counts = getOwn('untodoNumber'); return counts && sumOf(counts) },
  },
  GridMember: {
    find: async ({ id }) => ({ id: await gridOf(id) }),
    // whoever has no grid has no work in it
    count: async ({ id }, user) => setOwn('gridUndoNumber', user.id, id === undefined ? 0 : await gridUndo(id)),
    kept: () => getOwn('gridUndoNumber'),
  },
  PartyBranch: {
    find: async () => getOwn('partybranch'),
    count: async ({ id }, user) => setOwn('partyBranchUndoNumber', user.id, await partyBranchUndo(id!)),
    kept: () => getOwn('partyBranchUndoNumber'),
  },
}

/** Shows the kept count, if there is one. */
export function showToDo() {
  const tag = storage.get('user')?.role.tag
  showToDoCount((tag && works[tag]?.kept()) || 0)
}

/**
 * Counts the open work anew; after a failure the old count stays. The personal centre, which also shows what comes
 * along, says so in its own words.
 */
export async function recount(asker: 'home' | 'centre' = 'home'): Promise<Subject | undefined> {
  const user = storage.get('user')
  const work = user && works[user.role.tag]
  if (!work) return undefined

  const subject = await work.find(user).catch((failure: unknown) => {
    if (!isLoggedIn(user.id)) return
    if (user.role.tag === 'GridMember') $tip(failureText(failure, '获取网格员信息失败!'))
    else if (asker === 'centre') $tip(failureText(failure, '获取网格员电话失败!'))
    else $tip(failureText(failure, '获取未办事项失败,请重试!'), 800)
  })
  if (!subject) return undefined

  try {
    await work.count(subject, user)
    showToDo()
  } catch (failure) {
    if (isLoggedIn(user.id)) $tip(failureText(failure, '获取未办事项失败,请重试!'), 800)
  }
  return subject
}
