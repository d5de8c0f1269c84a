// Articles name their pictures and films as the editor saw them, on a host that no phone may reach.
import { basicsUrl } from '@/api/community'
import { isWebAddress } from '@/platform/links'
import { GetCurrentSheqv } from '@/units/tree'

/** Where a CMS gives out the files of its articles. */
export function folderOf(ofStreet = false) {
  const community = GetCurrentSheqv()
  return `${ofStreet ? community?.jdbcmsUrl : basicsUrl()}/image/${community?.cmsImagePrefix ?? ''}/`
}

function parsed(address: string) {
  try {
    return isWebAddress(address) ? new URL(address) : undefined
  } catch {
    return undefined
  }
}

/** For an address in an article's text. Its first folder is the editor's own; of the rest, the last two parts count. */
export function addressIn(folder: string, address: string) {
  const url = parsed(address)
  const kept = url?.pathname.split('/').slice(2).slice(-2).join('/')
  return url && kept ? folder + kept + url.search : address
}

/** For the films that come beside the text: only their names count. */
export const filmsIn = (folder: string, paths?: (string | null)[] | null) =>
  Array.isArray(paths) ? paths.flatMap(path => path ? folder + path.split('/').pop() : []) : []
