import type { CmsChannelKey } from '@/ceshi/news'
import type { RoleTag } from '@/api/session'
import type { Edition } from '@/codes/edition'

export interface FeedTab {
  /** Also the channel's name in the CMS. */
  title: string
  channel: CmsChannelKey
  /** Tells the article reader what it shows. */
  kind: string
  /** The reader's event when such an article was closed. */
  closed: 'refresh1' | 'refresh2'
}

const news: FeedTab = { title: '社区新闻', channel: 'sheqvxinwen', kind: 'shequ', closed: 'refresh1' }
const notices: FeedTab = { title: '通知公告', channel: 'tongzhigonggao', kind: 'zhengce', closed: 'refresh2' }

interface Style {
  /** The first one is open at the start. */
  tabs: [FeedTab, FeedTab]
  heading?: string
  end: string
  empty?: string
  /** Each tab keeps its rows, and renews them by itself; else a tab starts anew whenever it is tapped. */
  isLive: boolean
  /** Characters of a title that are shown. */
  titleLength?: number
  /** Higher numbers of readers are cut to this one, with a "+". */
  mostHits?: number
}

const plain: Style = { tabs: [news, notices], end: '没有更多了', empty: '没有数据哦~', isLive: false }
const live: Style = {
  tabs: [notices, news], heading: '最新动态', end: '─── 已显示全部内容 ───', isLive: true,
  titleLength: 22, mostHits: 9999,
}

export interface Feed extends Style {
  /** An article that is an outside page opens that page. */
  opensLinks?: boolean
  /** The reader remembers notices that come with their title. */
  givesTitles?: boolean
  /** A pull-down brings new slides, too. */
  renewsCarousel?: boolean
  /** Said when the channels can't be had. */
  failed?: string
}

const failed = '获取栏目,请重试!'
const failedForOffice = '获取栏目失败,请重试!'

const office = {
  usual: { ...plain, opensLinks: true, givesTitles: true, failed: failedForOffice },
  v4: { ...live, failed: failedForOffice },
}
const organisation = {
  usual: { ...live, opensLinks: true, givesTitles: true, failed },
  v4: { ...live, givesTitles: true, failed },
}

/** How the articles are shown to whom: in the fourth edition, and in the others. */
const feeds: Partial<Record<RoleTag, { usual: Feed; v4: Feed }>> = {
  PartyMember: {
    usual: { ...plain, opensLinks: true, givesTitles: true, failed },
    v4: { ...live, givesTitles: true, failed },
  },
  GridMember: {
    usual: { ...plain, opensLinks: true, givesTitles: true, failed },
    v4: { ...live, renewsCarousel: true },
  },
  CommunitySecretary: office,
  AdminMember: office,
  PartyBranch: organisation,
  PartyCommittee: organisation,
  GeneralPartyBranch: organisation,
}

export const feedOf = (role: RoleTag, edition: Edition) => feeds[role]?.[edition === 'v4' ? 'v4' : 'usual']
