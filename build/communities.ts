import type { Plugin } from 'vite'

/** Without these, nobody can log in to a community. */
const needed = ['name', 'baseUrl', 'prefix']

function check(json: string) {
  const communities: unknown = JSON.parse(json)
  if (!Array.isArray(communities) || !communities.length) throw new Error('it must be a list of at least one community')
  communities.forEach((community: Record<string, unknown> | null, i) => {
    const lacking = needed.find(key => typeof community?.[key] !== 'string')
    if (lacking) throw new Error(`community ${i + 1} has no "${lacking}"`)
  })
}

/** The app reads `VITE_COMMUNITIES` before it draws anything: a mistake in it must end the build, not every start. */
export const checkCommunities = (): Plugin => ({
  name: 'check-communities',
  configResolved({ env }) {
    try {
      if (env.VITE_COMMUNITIES) check(env.VITE_COMMUNITIES)
    } catch (error) {
      throw new Error(`VITE_COMMUNITIES is wrong: ${(error as Error).message}`, { cause: error })
    }
  },
})
