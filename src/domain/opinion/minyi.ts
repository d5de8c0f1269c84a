/*
 * Looks for the current community's address in the server's own list, and throws when either is
 * lacking, so that "unknown" never passes for "no".
 */
import { askCommunities, basicsUrl } from '@/api/community'

const withoutScheme = (url: string) => url.replace(/^https?:\/\//, '')

/** Whether the current community's server uses the newer opinion form ("minyi"). */
export async function checkIfContainsPrefix(): Promise<boolean> {
  if (!basicsUrl()) throw new Error('Missing baseUrl in shequmessage storage')
  try {
    const { data } = await askCommunities()
    // The address is read again because it may have changed during the request.
    if (!Array.isArray(data?.minyi) || !basicsUrl()) throw new Error('Failed to check inclusion due to missing data')
    return data.minyi.map(withoutScheme).includes(withoutScheme(basicsUrl()))
  } catch (error) {
    console.error('Error checking prefix:', error)
    throw error
  }
}
