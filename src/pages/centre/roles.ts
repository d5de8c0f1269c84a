import type { Component } from 'vue'
import Done from '~icons/mingcute/check-circle-fill'
import Pen from '~icons/mingcute/edit-2-fill'
import IdCard from '~icons/mingcute/idcard-fill'
import Notebook from '~icons/mingcute/notebook-fill'
import Star from '~icons/mingcute/star-fill'
import Store from '~icons/mingcute/store-2-fill'
import Clipboard from '~icons/mingcute/clipboard-fill'
import Removed from '~icons/mingcute/user-remove-fill'
import Abnormal from '~icons/mingcute/user-warning-fill'
import Walk from '~icons/mingcute/walk-fill'
import type { RoleTag } from '@/api/session'
import { getGridMonth, getPartyMonth, type GridMonth, type PartyMonth } from '@/api/statistics'
import type { Query } from '@/platform/pages'
import { canEnterPerformance } from '@/settings'
import type { Edition } from '@/units/edition'

/** Whose copies of the pages the centre opens. */
export type Directory = Edition | 'pages'

/** The fourth edition has no centre of its own: it works with that of the third. */
export function directoryOf(route: string, edition: Edition): Directory {
  if (route === '/pages/work/index') return 'pages'
  return edition === 'v4' ? 'v3' : edition
}

/** Where a logout leads to. */
export const loginPageOf = (edition: Edition) => edition === 'v2' ? '/pages/login/temporary' : '/pages/login/city'

// The menu

interface MenuRow {
  text: string
  icon: Component
  /** Under the centre's directory. */
  route: string
  query?: Query
  /** Carries the number of open things. */
  isCounted?: boolean
}

const toDo = (route: string): MenuRow => ({ text: '我的待办', icon: Clipboard, route, isCounted: true })
const stores: MenuRow = { text: '门店列表', icon: Store, route: 'work/gridMemberShow/storeList' }
const removed: MenuRow = { text: '移除人员列表', icon: Removed, route: 'work/gridMemberShow/removeList' }
const identities: MenuRow = { text: '居民身份认证', icon: IdCard, route: 'work/gridMemberShow/notregisteredList' }
const abnormal: MenuRow = { text: '异常人员', icon: Abnormal, route: 'abnormal/abnormal', query: { tiaozhuan: 'abnormal' } }

const menus: Partial<Record<RoleTag, MenuRow[]>> = {
  PartyMember: [toDo('daiban/partytodo')],
  GridMember: [toDo('daiban/gridtodo'), stores, removed, identities, abnormal],
  PartyBranch: [toDo('daiban/partybranchtodo')],
  AdminMember: [abnormal],
  CommunitySecretary: [abnormal],
}

const performance: MenuRow[] = [
  { text: '日志填报', icon: Pen, route: 'work/performance/logReport' },
  { text: '日志查看', icon: Notebook, route: 'work/performance/logView' },
  { text: '工作互评', icon: Star, route: 'work/performance/alternate' },
]

export const menuOf = (role: RoleTag, directory: Directory) => [
  ...(menus[role] ?? []).filter(row => row !== removed || directory !== 'v2'),
  ...(canEnterPerformance ? performance : []),
]

// What was done

/** A party member's figures are those of the appraisal cycle, a grid member's those of the month. */
export type Figures = Partial<PartyMonth & GridMonth>
type Figure = keyof Figures

export interface WorkTable {
  ask: () => Promise<Figures>
  footprint: { label: string; count: Figure }[]
  progress: { label: string; icon: Component; done: Figure; due: Figure }[]
}

const visits = { label: '已走访 / 应走访', icon: Walk, done: 'visitsCount', due: 'total' } as const

export const works: Partial<Record<RoleTag, WorkTable>> = {
  PartyMember: {
    ask: getPartyMonth,
    footprint: [{ label: '上门走访', count: 'visitsCount' }, { label: '民意征集', count: 'publicOpinionNumber' }],
    progress: [
      visits,
      { label: '已完成项 / 民意汇总', icon: Done, done: 'publicOpinionCompletedNumber', due: 'publicOpinionNumber' },
    ],
  },
  GridMember: {
    ask: getGridMonth,
    footprint: [
      { label: '重点走访', count: 'visitsCount' },
      { label: '交办任务', count: 'taskCenterCompleteCount' },
      { label: '被催办量', count: 'remindersCount' },
    ],
    progress: [
      visits,
      { label: '已完成项 / 已分配任务', icon: Done, done: 'taskCenterCompleteCount', due: 'taskCenterCount' },
    ],
  },
}

// Codes on paper

export interface Scanner {
  kinds: 'qr' | 'all'
  /** Reads the requests of grid members too, and decides on them; everybody with a scanner reads report lists. */
  decides: boolean
}

export function scannerOf(role: RoleTag, directory: Directory): Scanner | undefined {
  if (role === 'CommunitySecretary') return { kinds: 'qr', decides: true }
  if (role === 'AdminMember') return { kinds: 'all', decides: directory === 'v2' }
  return undefined
}
