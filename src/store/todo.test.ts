import { expect, test, vi } from 'vitest'
import { gridUndo } from '@/api/logs'
import type { UserRecord } from '@/api/session'
import { storage } from '@/platform/storage'
import { countToDo, openWork } from './todo'

vi.mock('@/api/logs')
vi.mock('./grid', () => ({ gridOf: async () => 1 }))

test('a slow count does not undo one that was asked for later', async () => {
  storage.set('user', { id: 7, role: { tag: 'GridMember' } } as UserRecord)
  let answerLate!: (count: number) => void
  vi.mocked(gridUndo).mockReturnValueOnce(new Promise(resolve => { answerLate = resolve })).mockResolvedValueOnce(4)

  const slow = countToDo()
  await countToDo()
  answerLate(5)
  await slow
  expect(openWork.value).toEqual({ visits: 4 })
})
