import type { RoleTag } from '@/api/session'
import { kinds, type ArticleKind } from '@/domain/article/kinds'
import { liveStyle, type ListStyle } from '@/domain/article/useArticleTabs'
import type { Edition } from '@/units/edition'

interface Style extends ListStyle {
  /** The first one is open at the start. Their titles are also the channels' names in the CMS. */
  tabs: [ArticleKind, ArticleKind]
  heading?: string
}

const plain: Style = { tabs: [kinds.news, kinds.notices], end: '没有更多了', empty: '没有数据哦~', isLive: false }
const live: Style = { ...liveStyle, tabs: [kinds.notices, kinds.news], heading: '最新动态' }

export interface Feed extends Style {
  /** An article that is an outside page opens that page. */
  opensLinks?: boolean
  /** A pull-down brings new slides, too. */
  renewsCarousel?: boolean
  /** Said when the channels can't be had. */
  failed?: string
}

const failed = '获取栏目,请重试!'
const failedForOffice = '获取栏目失败,请重试!'

const office = {
  usual: { ...plain, opensLinks: true, failed: failedForOffice },
  v4: { ...live, failed: failedForOffice },
}
const organisation = {
  usual: { ...live, opensLinks: true, failed },
  v4: { ...live, failed },
}

/** How the articles are shown to whom: in the fourth edition, and in the others. */
const feeds: Partial<Record<RoleTag, { usual: Feed; v4: Feed }>> = {
  PartyMember: {
    usual: { ...plain, opensLinks: true, failed },
    v4: { ...live, failed },
  },
  GridMember: {
    usual: { ...plain, opensLinks: true, failed },
    v4: { ...live, renewsCarousel: true },
  },
  CommunitySecretary: office,
  AdminMember: office,
  PartyBranch: organisation,
  PartyCommittee: organisation,
  GeneralPartyBranch: organisation,
}

export const feedOf = (role: RoleTag, edition: Edition) => feeds[role]?.[edition === 'v4' ? 'v4' : 'usual']
