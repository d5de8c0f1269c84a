import { onScopeDispose } from 'vue'
import type { FamilyMemberRecord } from '@/api/household'
import type { Point } from '@/api/collection'
import type { Id } from '@/api/records'
import type { ChosenPerson } from '@/api/taskcenter'
import { createHooks } from './hooks'

/** What pages tell one another, and what travels along. */
type AppEvents = {
  // `store/todo` counts the open work anew
  'untodo-number': unknown
  'untodo-grid': unknown
  'untodo-partybranch': unknown

  /** The user's own record has changed on the server. */
  'refresh-work': unknown

  /** The party member has sent today's screening; without an answer nobody knows whether it is saved. */
  refreshCheck: { isSaved?: boolean }

  /** The households ("rylb") are no longer as the lists show them. */
  'refresh-rylb': unknown
  /** Somebody in a household was added or changed. */
  'refresh-detailry': unknown
  /** The relation to the household head that was chosen, as a text. */
  withHead: string
  /** A person was given a label, or a held one was changed. */
  labelChange: { userId?: Id }

  /** The flagged households ("ycyh") are no longer as their list shows them. */
  'refresh-ycyh': unknown
  /** Somebody in a flagged household was corrected; the server doesn't know yet. */
  'memberchange-ycyh': FamilyMemberRecord

  // a log ("rz") was added or deleted: a party member's ("dy"), a grid member's ("wgy") on a key person
  'refresh-dyrz': unknown
  'refresh-wgyrz': unknown

  /** The staff has published, closed or rated a task ("glyrw": the administrators' tasks). */
  'refresh-glyrw': { isPublished?: boolean }
  /** The tasks are no longer as the party member's list shows them ("fwrl": claiming a service). */
  'refresh-fwrl': unknown
  /** The grid member has submitted, rejected or pushed on a task ("wddb": my to-dos). */
  'refresh-wddb': unknown

  /** The party member has filed or rated an opinion ("minyi"). */
  'refresh-minyi': unknown

  /** A branch meeting ("zbys") was arranged or closed. */
  'refresh-zbys': unknown
  // what a meeting's pickers hand back: who is invited, who came, who carries out
  checkperson: ChosenPerson[]
  checkconfirmperson: ChosenPerson[]
  checkexecute: ChosenPerson[]

  /** A QR code ("ewm") was added or changed, or no longer exists. */
  'refresh-ewm': unknown

  // data collection: a building, a house, a house's people or units, a relief task has changed
  refreshDatabuildings: unknown
  /** Names the house, unless it is a new one. */
  refreshHouseholdData: { hs_id?: Id }
  refreshPopulationlist: unknown
  refreshRelief: unknown
  /** The place that was picked on the map; its address may be empty. */
  Latitudelongitude: Point & { address: string }

  // the article reader was closed: after community news, a notice, street news, a street notice, a policy
  refresh1: unknown
  refresh2: unknown
  refresh3: unknown
  refresh4: unknown
  refresh5: unknown

  /** The home tab was pulled down, or is back from the background. */
  onPullDownRefresh: { isPullDownRefresh?: boolean }

  // the second tab passes on to its content what happens to it
  /** On a pull-down the content keeps its filters. */
  refreshMessage: { isPullDownRefresh?: boolean }
  onstaticbottom: unknown
  /** A page over the second tab asks it to stay as it is when the user comes back. */
  keepSecondTab: unknown
}

export const { on: listen, fire: emit } = createHooks<AppEvents>()

/** Listens as long as the calling component lives. */
export function useEvent<Name extends keyof AppEvents>(name: Name, listener: (data: AppEvents[Name]) => void) {
  onScopeDispose(listen(name, listener))
}
