/*
 * Table of the acts on the access of chosen grid members: withdraw, extend and grant. For each
 * act, `suits` tells whether it fits the choice, and `prepare` only asks the user and hands back a
 * function. The request goes out when that function is called, so backing out of a dialog sends
 * nothing.
 */
import type { Id } from '@/api/records'
import { addAuthor, delAuthor, giveAuthor, type AccessGrant } from '@/api/registers'
import { confirmGrant, isRunning } from '@/domain/person/access'
import { ask } from '@/platform/dialog'
import { pickOne } from '@/platform/pickers'

/** What can be done with the access of the chosen grid members. */
export interface Action {
  text: string
  look?: 'bad' | 'soft'
  suits(chosen: AccessGrant[]): boolean
  /** Asks the user what it must know, and gives the request; nothing when the user backs out. */
  prepare(ids: Id[]): Promise<(() => Promise<unknown>) | undefined>
  done: string
  failed: string
}

const pickHours = () => pickOne({ title: '选择授权时长', options: [1, 4, 8].map(value => ({ text: `${value} 小时`, value })) })

export const actions: Action[] = [
  {
    text: '撤销授权',
    look: 'bad',
    // One running grant is enough here, while extending needs all of them running and granting
    // none, so a mixed choice can only be withdrawn.
    suits: chosen => chosen.some(isRunning),
    async prepare(ids) {
      if (await ask({ text: '您即将撤销网格员的敏感信息使用权限,是否确认撤销？' })) return () => delAuthor({ ids })
    },
    done: '撤销成功!',
    failed: '撤销网格员权限失败!',
  },
  {
    text: '延长授权时限',
    look: 'soft',
    suits: chosen => chosen.every(isRunning),
    async prepare(ids) {
      const accessTime = await pickHours()
      // The hours offered are 1, 4 and 8, never 0, so a falsy value can only mean that nothing was
      // picked.
      if (accessTime) return () => addAuthor({ ids, accessTime })
    },
    done: '延长授权成功!',
    failed: '延长授权失败!',
  },
  {
    text: '授权',
    suits: chosen => !chosen.some(isRunning),
    async prepare(ids) {
      const accessTime = await pickHours()
      if (accessTime && await confirmGrant('敏感')) return () => giveAuthor({ ids, accessTime })
    },
    done: '授权成功!',
    failed: '授权失败!',
  },
]
