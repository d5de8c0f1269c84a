import type { Edition } from '@/codes/edition'
import { open } from '@/platform/pages'
import { checkIfContainsPrefix } from '@/units/minyi'

type Query = Parameters<typeof open>[1]

/**
 * Opens a form for what a resident asks for. In edition v2 it depends on the community's server which of two forms that
 * is; the older one's route ends in 2. Opens nothing while that can't be told.
 */
export async function openOpinionForm(edition: Edition, path: string, query: Query) {
  const isOlder = edition === 'v2' && !await checkIfContainsPrefix()
  await open(`/${edition}/${path}${isOlder ? 2 : ''}`, query)
}
