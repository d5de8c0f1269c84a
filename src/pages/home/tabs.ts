/*
 * Gives the first two tabs of the home page by role. Since the table is a Record over RoleTag, a
 * role without an entry is a type error, and a lookup needs no fallback. Tabs that several roles
 * share are built once.
 */
import type { RoleTag } from '@/api/session'

interface Tab {
  text: string
  icon: string
  /** Of the page. */
  title: string
}

const home: Tab = { text: '首页', icon: 'tabbaricon/shouye', title: '首页' }
const statistics = (title: string): Tab => ({ text: '统计', icon: 'tabbaricon/tongji', title })
/**
 * Lets `second` stay required for a role with one tab; whoever draws the tabs must expect empty
 * strings here.
 */
const none: Tab = { text: '', icon: '', title: '' }

/** The first two tabs of each role; the third is the same for all. */
export const tabs: Record<RoleTag, { first: Tab; second: Tab }> = {
  PartyMember: { first: home, second: { text: '服务认领', icon: 'tabbaricon/renwu', title: '服务认领' } },
  GridMember: { first: home, second: { text: '日志', icon: 'tabbaricon/message', title: '重点人员遍访' } },
  AdminMember: { first: home, second: statistics('管理员报表') },
  CommunitySecretary: { first: home, second: statistics('管理员报表') },
  PartyBranch: { first: home, second: statistics('统计') },
  PartyCommittee: { first: home, second: statistics('统计') },
  GeneralPartyBranch: { first: home, second: statistics('统计') },
  ControlResponsiblePerson: {
    first: { text: '应急管理责任岗', icon: 'tabbaricon/fangyi', title: '中高地区管控' }, second: none,
  },
}
