import { GetCurrentSheqv } from '@/units/tree'

/** The four layouts of the app; the current community's `version` says which one is shown. */
export type Edition = 'v1' | 'v2' | 'v3' | 'v4'

const editions: Record<string, Edition> = { amberton: 'v1', birchley: 'v2', cobbwell: 'v3' }

const editionOf = (version?: string): Edition => editions[version ?? ''] ?? 'v4'
export const currentEdition = () => editionOf((GetCurrentSheqv() || undefined)?.version)
