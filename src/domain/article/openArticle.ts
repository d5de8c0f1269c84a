import type { CmsContent } from '@/ceshi/news'
import { isWebAddress, openLink } from '@/platform/links'
import { open } from '@/platform/pages'
import type { Edition } from '@/units/edition'
import type { ArticleKind } from './kinds'

interface Way {
  edition: Edition
  /** An article that is an outside page opens that page. */
  opensLinks?: boolean
}

/** An article of no known kind can't be shown in the reader. */
export function openArticle({ id, linkUrl }: CmsContent, kind: ArticleKind | undefined, { edition, opensLinks }: Way) {
  if (opensLinks && isWebAddress(linkUrl)) openLink(linkUrl)
  else if (kind) void open(`/${edition}/content/shequcontent/index`, { titleId: id, tiaozhuan: kind.tiaozhuan })
}
