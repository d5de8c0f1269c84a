import type { RoleTag } from '@/api/session'
import { GetCurrentSheqv } from './tree'

/** The four layouts of the app; the current community's `version` says which one is shown. */
export type Edition = 'v1' | 'v2' | 'v3' | 'v4'

const editions: Record<string, Edition> = { amberton: 'v1', birchley: 'v2', cobbwell: 'v3' }

const editionOf = (version?: string): Edition => editions[version ?? ''] ?? 'v4'
export const currentEdition = () => editionOf((GetCurrentSheqv() || undefined)?.version)

/** The edition whose pages a role opens: the committee of the fourth works with those of the first. */
export const editionFor = (role: RoleTag, edition: Edition): Edition =>
  role === 'PartyCommittee' && edition === 'v4' ? 'v1' : edition
