// The user's open work: who counts what, and where the count is kept.
import { shallowRef, watch } from 'vue'
import { gridUndo } from '@/api/logs'
import { dangyuanList, partyBranchUndo, partyUndo, type PartyMemberRecord } from '@/api/organisation'
import type { Id } from '@/api/records'
import type { RoleTag, UserRecord } from '@/api/session'
import { listen } from '@/platform/events'
import { storage } from '@/platform/storage'
import { $tip, notice } from '@/platform/toast'
import { failureText, UNSURE } from '@/units/failure'
import { showToDoCount } from './badge'
import { gridOf } from './grid'
import { getOwn, isLoggedIn, roleTag, setOwn, type Own, type OwnKey } from './own'

/** Whose work is counted. */
interface Subject {
  id?: Id
  /** The user's own record, for a party member. */
  member?: PartyMemberRecord
}

/** Households that wait for a visit, and tasks that wait to be done. */
export interface OpenWork {
  visits?: number
  tasks?: number
}

interface Work {
  /** Without a subject there is nothing to count. */
  find(user: UserRecord): Promise<Subject | undefined>
  count(subject: Subject, user: UserRecord): Promise<void>
  kept(): OpenWork
}

const NOT_COUNTED = '获取未办事项失败,请重试!'

let lastAsked = 0
let lastKept = 0

/** Home, centre, summary and events all count, unaware of each other: a count that was overtaken is dropped. */
async function keep<Key extends OwnKey>(key: Key, user: UserRecord, answer: Own<Key> | Promise<Own<Key>>) {
  const turn = ++lastAsked
  const count = await answer
  if (!/\d/.test(JSON.stringify(count ?? ''))) throw new Error(NOT_COUNTED) // an empty answer is no count
  if (turn < lastKept) return
  lastKept = turn
  setOwn(key, user.id, count)
}

/** Roles that are not here have no count. */
const works: Partial<Record<RoleTag, Work>> = {
  PartyMember: {
    async find({ id }) {
      const { data: [member] } = await dangyuanList({ UserId: id })
      if (!member) throw new Error('no party member')
      return { id: member.id, member }
    },
    count: ({ id }, user) => keep('untodoNumber', user, partyUndo(id!)),
    kept() {
      const counts = getOwn('untodoNumber')
      return { visits: counts?.notVisitNumber, tasks: counts?.notCompleteNumber }
    },
  },
  GridMember: {
    find: async ({ id }) => ({ id: await gridOf(id) }),
    // whoever has no grid has no work in it
    count: ({ id }, user) => keep('gridUndoNumber', user, id === undefined ? 0 : gridUndo(id)),
    kept: () => ({ visits: getOwn('gridUndoNumber') }),
  },
  PartyBranch: {
    find: async () => getOwn('partybranch'),
    count: ({ id }, user) => keep('partyBranchUndoNumber', user, partyBranchUndo(id!)),
    kept: () => ({ tasks: getOwn('partyBranchUndoNumber') }),
  },
}

/** What the badges are the sum of. */
export const openWork = shallowRef<OpenWork>({})

/** Shows the kept count, if there is one. */
export function showToDo() {
  const tag = roleTag()
  const kept = (tag && works[tag]?.kept()) || {}
  openWork.value = kept
  showToDoCount((kept.visits ?? 0) + (kept.tasks ?? 0))
}

interface Counting {
  /** For the personal centre, which also shows what comes along, and has its own words when that fails. */
  found?: (subject: Subject) => void
  /** Takes the place of the usual words for a failure without a message. */
  otherwise?: string
}

/**
 * Counts the open work anew, and stops when its user has left. After a failure the old count stays, and this rejects
 * with the words for it.
 */
export async function countToDo({ found, otherwise }: Counting = {}) {
  const user = storage.get('user')
  const work = user && works[user.role.tag]
  if (!work) return

  let failed = user.role.tag === 'GridMember' ? '获取网格员信息失败!' : found ? '获取网格员电话失败!' : NOT_COUNTED
  try {
    const subject = await work.find(user)
    if (!subject || !isLoggedIn(user.id)) return
    found?.(subject)
    failed = NOT_COUNTED
    await work.count(subject, user)
    showToDo()
  } catch (failure) {
    if (isLoggedIn(user.id)) throw { message: failureText(failure, otherwise ?? failed) }
  }
}

/**
 * The same for whoever doesn't wait for it: says its failure itself. Mostly something was just sent, and what is said of
 * that comes first; after a doubt the failure stays unsaid, for it is the same bad line.
 */
export async function recount() {
  const user = storage.get('user')
  try {
    await countToDo()
  } catch (failure) {
    const words = failureText(failure, NOT_COUNTED)
    while (notice.text || notice.loading) {
      if (notice.text === words || notice.text.startsWith(UNSURE)) return
      await new Promise(changed => { watch(notice, changed, { once: true }) })
    }
    if (isLoggedIn(user!.id)) $tip(words)
  }
}

// Heard here, since no page is sure to be alive.
for (const event of ['untodo-number', 'untodo-grid', 'untodo-partybranch'] as const) listen(event, recount)
