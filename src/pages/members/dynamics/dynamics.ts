/*
 * Finds the user's own organisation, asks for the work of the units beneath it and parts the
 * totals from the units. `sources` ties each kind of organisation to its request, its heading and
 * its words for a failure.
 */
import type { Id, StatisticsTuple } from '@/api/records'
import {
  GeneralBranchCount, PartyBranchCount, PartyGeneralBranchCount, PartyGroupCount, type DynamicsEntry,
} from '@/api/statistics'
import { ownOrganisation, type OrganisationKind } from '@/domain/organisation/own'
import { failureText } from '@/units/failure'

interface Source {
  ask(ownId: Id): Promise<DynamicsEntry[]>
  rankHeading: string
  failed: string
}

const ofBranches = { rankHeading: '总排名', failed: '获取党支部工作情况失败,请重试!' }

const sources: Record<OrganisationKind, Source> = {
  branch: { ask: PartyGroupCount, rankHeading: '支部内排名', failed: '获取党小组工作情况失败,请重试!' },
  generalBranch: { ask: PartyGeneralBranchCount, ...ofBranches },
  committeeOfBranches: { ask: PartyBranchCount, ...ofBranches },
  committeeOfGeneralBranches: { ask: GeneralBranchCount, rankHeading: '总排名', failed: '获取党总支工作情况失败,请重试!' },
}

export interface UnitWork {
  name?: string
  /** Opinions, logs, claimed services: what it is called, how much was done, the rank. */
  rows: StatisticsTuple[]
}

/**
 * The totals come as one more entry among the units, told apart by this name alone.
 */
const isTotal = (unit: UnitWork) => unit.name === '汇总'

/** What the units of the user's organisation have done. Rejects with the words for its failure. */
export async function askDynamics() {
  // Stands before the `try`, because the words for a failure depend on the kind; a failure here is
  // passed on as it is.
  const { kind, id } = await ownOrganisation()
  const { ask, rankHeading, failed } = sources[kind]
  try {
    const all = (await ask(id)).map((entry): UnitWork =>
      ({ name: kind === 'branch' ? entry.partyGroupName : entry.partyBranchName, rows: entry.data ?? [] }))
    // Without an entry of totals the list is empty; of several, the last counts.
    return { rankHeading, totals: all.filter(isTotal).pop()?.rows ?? [], units: all.filter(unit => !isTotal(unit)) }
  } catch (failure) {
    throw { message: failureText(failure, failed) }
  }
}
