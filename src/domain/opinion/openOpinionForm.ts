import type { Edition } from '@/codes/edition'
import { open, topPage } from '@/platform/pages'
import { hideLoading, showLoading } from '@/platform/toast'
import { checkIfContainsPrefix } from './minyi'

type Query = Parameters<typeof open>[1]

/**
 * Opens a form for what a resident asks for. In edition v2 it depends on the community's server which of two forms that
 * is; the older one's route ends in 2. Opens nothing when that can't be told, or once the user has gone elsewhere.
 */
export async function openOpinionForm(edition: Edition, path: string, query: Query) {
  const from = topPage.value
  let route = `/${edition}/${path}`
  if (edition === 'v2') {
    showLoading()
    const isNewer = await checkIfContainsPrefix().catch(() => undefined).finally(hideLoading)
    if (isNewer === undefined) return
    if (!isNewer) route += '2'
  }
  if (topPage.value === from) await open(route, query)
}
