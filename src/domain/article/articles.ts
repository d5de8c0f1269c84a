import type { CmsChannel, CmsChannelKey, CmsContent } from '@/ceshi/news'
import { visualcmsImage } from '@/units/function'

export const channelOf = (key: CmsChannelKey, channels: CmsChannel[] = []) =>
  channels.find(channel => channel.indexName === key)?.id

/** Some paths come with back-quotes and blanks around them. */
const addressOf = (path: string) => visualcmsImage(path.replace(/[`\s]/g, ''))

/** An article whose pictures can be shown. */
export const withPictures = (article: CmsContent): CmsContent =>
  ({ ...article, imagePath: (article.imagePath ?? []).map(addressOf) })
