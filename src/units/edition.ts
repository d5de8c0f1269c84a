import type { RoleTag } from '@/api/session'
import { GetCurrentSheqv } from './tree'

/** The four layouts of the app; the current community's `version` says which one is shown. */
export const allEditions = ['v1', 'v2', 'v3', 'v4'] as const
export type Edition = typeof allEditions[number]

const editions: Record<string, Edition> = { amberton: 'v1', birchley: 'v2', cobbwell: 'v3' }

const editionOf = (version?: string): Edition => editions[version ?? ''] ?? 'v4'
export const currentEdition = () => editionOf(GetCurrentSheqv()?.version)

/** The edition whose pages a role opens: the committee of the fourth works with those of the first. */
export const editionFor = (role: RoleTag, edition: Edition): Edition =>
  role === 'PartyCommittee' && edition === 'v4' ? 'v1' : edition
