import type { CmsChannelKey } from '@/ceshi/news'

/** Where articles are published, and how a list and the reader speak of them. */
export interface ArticleKind {
  /** Of its tab and of the reader. */
  title: string
  channel: CmsChannelKey
  /** From the street office's CMS, not from the community's. */
  ofStreet?: boolean
  /** Tells the reader what it shows. */
  tiaozhuan?: string
  /** The reader's event when such an article was closed. */
  closed: `refresh${1 | 2 | 3 | 4 | 5}`
}

export const kinds = {
  news: { title: '社区新闻', channel: 'sheqvxinwen', tiaozhuan: 'shequ', closed: 'refresh1' },
  notices: { title: '通知公告', channel: 'tongzhigonggao', tiaozhuan: 'zhengce', closed: 'refresh2' },
  streetNews: { title: '街道新闻', channel: 'jiedaoxinwen', ofStreet: true, tiaozhuan: 'jiedao', closed: 'refresh3' },
  streetNotices: { title: '街道公告', channel: 'jiedaogonggao', ofStreet: true, tiaozhuan: 'gonggao', closed: 'refresh4' },
  policies: { title: '社区动态', channel: 'zhengcexuanchuan', closed: 'refresh5' },
} satisfies Record<string, ArticleKind>

export const kindOf = (tiaozhuan?: string): ArticleKind =>
  Object.values<ArticleKind>(kinds).find(kind => kind.tiaozhuan === tiaozhuan) ?? kinds.policies
