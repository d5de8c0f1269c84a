import type { CmsChannel, CmsChannelKey, CmsContent } from '@/ceshi/news'
import { visualcmsImage, visualJDBcmsImage } from '@/units/function'

export const channelOf = (key: CmsChannelKey, channels: CmsChannel[] = []) =>
  channels.find(channel => channel.indexName === key)?.id

/** An article whose pictures can be shown. Some paths come with back-quotes and blanks around them. */
export function withPictures(article: CmsContent, ofStreet = false): CmsContent {
  const addressOf = ofStreet ? visualJDBcmsImage : visualcmsImage
  return { ...article, imagePath: (article.imagePath ?? []).map(path => addressOf(path.replace(/[`\s]/g, ''))) }
}

/** An article with no more than so many characters of its title. */
export function shortened(article: CmsContent, length = Infinity): CmsContent {
  const characters = [...article.title ?? '']
  return characters.length > length ? { ...article, title: `${characters.slice(0, length).join('')}...` } : article
}
