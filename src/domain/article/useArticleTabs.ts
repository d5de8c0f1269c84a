import { computed, ref } from 'vue'
import { bodyOf, getContentList, type CmsChannel, type CmsContent } from '@/ceshi/news'
import { usePagedList } from '@/composables/usePagedList'
import { useEvent } from '@/platform/events'
import { usePage } from '@/platform/page'
import { channelOf, withPictures, withShortTitle } from './articles'
import type { ArticleKind } from './kinds'

export interface ListStyle {
  /** Each tab keeps its rows, and renews them by itself; else a tab starts anew whenever it is tapped. */
  isLive: boolean
  /** Characters of a title that are shown. */
  titleLength?: number
  /** Higher numbers of readers are cut to this one, with a "+". */
  mostHits?: number
  /** Stands under the last row. */
  end: string
  empty?: string
}

export const liveStyle: ListStyle = { isLive: true, titleLength: 22, mostHits: 9999, end: '─── 已显示全部内容 ───' }

interface Source {
  /** Those of the CMS that the kinds are from. While they fail, so do the lists. */
  channels: () => CmsChannel[] | Promise<CmsChannel[]>
  endBy?: 'shortPage' | 'count'
}

/** A growing list of articles for each kind, one of them shown at a time; the first is open at the start. */
export function useArticleTabs(kinds: ArticleKind[], { isLive, titleLength }: ListStyle, { channels, endBy }: Source) {
  const articlesOf = ({ channel, ofStreet }: ArticleKind) => usePagedList<CmsContent>(
    async ({ Page, PageSize }) => {
      const id = channelOf(channel, await channels())
      return id === undefined ? [] : bodyOf(getContentList(id, Page, ofStreet, PageSize))
    },
    {
      endBy, endText: '', failed: '', immediate: false,
      prepare: (rows, before) => rows
        // what is published meanwhile pushes known articles onto the next page
        .filter(row => !before.some(one => one.id === row.id))
        .map(row => withShortTitle(withPictures(row, ofStreet), titleLength)),
    },
  )

  const tabs = kinds.map(kind => ({ kind, list: articlesOf(kind) }))
  const chosen = ref(0)
  const active = computed(() => tabs[chosen.value]!)
  const reload = () => active.value.list.reload()

  function choose(index: number) {
    chosen.value = index
    if (!isLive || !active.value.list.rows.length) void reload()
  }

  void reload()
  usePage().onReachBottom(() => void active.value.list.next())
  // the article that was read has a reader more
  if (isLive) for (const { kind, list } of tabs) useEvent(kind.closed, list.reloadSameDepth)

  return { chosen, active, choose, reload }
}
