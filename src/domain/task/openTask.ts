import type { TaskRecord } from '@/api/taskcenter'
import { open } from '@/platform/pages'
import { storage } from '@/platform/storage'
import type { Edition } from '@/units/edition'

/** Opens a page that shows this task: it is drawn at once, from the record that the list holds. */
export function openTask(path: string, task: TaskRecord, query: Parameters<typeof open>[1] = {}) {
  storage.set('taskContent', task)
  return open(path, { id: task.id, ...query })
}

/** The whole task, read-only. */
export const openTaskDetail = (edition: Edition, task: TaskRecord) =>
  openTask(`/${edition}/adminTask/content`, task, { tiaozhuan: 'updated' })
