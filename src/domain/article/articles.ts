import type { CmsChannel, CmsChannelKey, CmsContent } from '@/ceshi/news'
import { visualcmsImage, visualJDBcmsImage } from '@/units/function'
import { shortened } from '@/units/text'

export const channelOf = (key: CmsChannelKey, channels: CmsChannel[] = []) =>
  channels.find(channel => channel.indexName === key)?.id

/** An article whose pictures can be shown. Some paths come with back-quotes and blanks around them. */
export function withPictures(article: CmsContent, ofStreet = false): CmsContent {
  const addressOf = ofStreet ? visualJDBcmsImage : visualcmsImage
  const paths = article.imagePath?.filter(Boolean) ?? []
  return { ...article, imagePath: paths.map(path => addressOf(path.replace(/`/g, '').trim())) }
}

export const withShortTitle = (article: CmsContent, length = Infinity): CmsContent =>
  ({ ...article, title: shortened(article.title ?? '', length) })
