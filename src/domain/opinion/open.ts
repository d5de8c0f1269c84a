import type { OpinionRecord } from '@/api/opinion'
import { open } from '@/platform/pages'
import { storage } from '@/platform/storage'
import { beginWaiting, hideLoading, showLoading, toast } from '@/platform/toast'
import type { Edition } from '@/units/edition'
import { failureText } from '@/units/failure'
import { checkIfContainsPrefix } from './minyi'

type Query = Parameters<typeof open>[1]

/**
 * Opens a page of which edition v2 has two variants; the older one's route ends in 2. The community's server decides
 * between them. Opens nothing when that can't be told, or once the user has gone elsewhere.
 */
export async function openVariant(edition: Edition, path: string, query: Query) {
  const isWaiting = beginWaiting()
  let route = `/${edition}/${path}`
  if (edition === 'v2') {
    showLoading()
    try {
      if (!await checkIfContainsPrefix()) route += '2'
    } catch (failure) {
      if (isWaiting()) toast(failureText(failure, '获取失败,请重试!'))
      return
    } finally {
      if (isWaiting()) hideLoading()
    }
  }
  if (isWaiting()) await open(route, query)
}

/** Leaves a listed opinion for the page that will show it, and gives that page's query: `open(path, handOver(opinion))`. */
export function handOver(opinion: OpinionRecord) {
  storage.set('opinionContent', opinion)
  return { tiaozhuan: 'updated', id: opinion.id }
}
