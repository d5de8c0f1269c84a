/*
 * Carries a relief task from its list to the detail page and gives that page what its draft needs.
 * The list page stores the task under a key made from its type and opens the page with the task's
 * position. The detail page reads both back, and can later ask the server for the same record or
 * tell the lists to refresh.
 */
import { getReliefDwList, getReliefHsList, getReliefLdList, getReliefRkList, type ReliefQuery } from '@/api/collection'
import type { ListPage, Paging } from '@/api/records'
import { emit } from '@/platform/events'
import { usePage } from '@/platform/page'
import { open } from '@/platform/pages'
import { storage, type Stored } from '@/platform/storage'
import { ofCollector } from '../collector'
import { reread } from '../forms/reread'
import { isLocked } from '../states'

/** Building, house, unit, person. */
export const reliefTypes = [1, 2, 3, 4] as const
export type ReliefType = typeof reliefTypes[number]
/**
 * The storage keys determine the shape of a task, so a new type needs a `listType` entry in the
 * storage as well.
 */
export type ReliefTask<Type extends ReliefType = ReliefType> = Stored<`listType${Type}`>

type Kinds = { [Type in ReliefType]: { name: string; list: (query: ReliefQuery) => Promise<ListPage<ReliefTask<Type>>> } }

export const reliefKinds: Kinds = {
  1: { name: '楼栋', list: getReliefLdList },
  2: { name: '房屋', list: getReliefHsList },
  3: { name: '单位', list: getReliefDwList },
  4: { name: '人口', list: getReliefRkList },
}

export function openTask(type: ReliefType, task: ReliefTask, position: number) {
  // Has to come before the page opens, because `useOpenedTask` reads the task from storage there.
  storage.set(`listType${type}`, task)
  void open(`/v2/collection/relief/detail${type}`, { position })
}

/** The task that this page was opened for, and what the drafts of all four kinds have in common. */
export function useOpenedTask<Type extends ReliefType>(type: Type) {
  // Relies on `openTask` having stored a task of this type; there is no fallback for an empty
  // storage.
  const record: ReliefTask<Type> = storage.get(`listType${type}`)!
  const position = Number(usePage().query.position)
  const list = (paging: Paging) => reliefKinds[type].list({ ...paging, ...ofCollector() })
  return {
    record,
    isLocked: isLocked(record),
    // The position is only a first guess and the id decides. Position 3 asks for page 4 with one
    // row; if another task stands there now, the whole list is searched.
    current: () => reread(list, ({ id }) => id === record.id, position),
    changed: () => emit('refreshRelief'),
  }
}
