import type { Id } from '@/api/records'
import type { TaskEvaluation, TaskRecord } from '@/api/taskcenter'
import type { Lines } from '@/components/lines'
import type { Step } from './timeline'

/** What the detail needs of a record. An opinion has it too. */
export type DetailRecord = Omit<Partial<TaskRecord>, 'taskNumber' | `${string}IsEvaluation`>
  & Pick<TaskRecord, 'taskType' | 'taskStatus' | 'createDate'>

/**
 * What one screen shows of one task; `fullView` is an example. A section that is missing or false is neither drawn nor
 * asked for.
 */
export interface DetailView {
  /** What the server is asked about. Without it, only what the record itself holds is shown. */
  taskId?: Id | null
  /** The first card: these lines, the pictures, then the `plan`. See `factsOf`. */
  facts: Lines
  /** "描述图片" unless given. */
  picturesLabel?: string
  plan?: Lines
  timeline?: TimelineView | false
  /** Asks for the task's results; the block's default slot gets them too. */
  people?: PeopleView | false
  ratings?: RatingsView | false
}

export interface TimelineView {
  /** In this order, each only when it has happened. */
  steps: readonly Step[]
  /** Everybody's steps unless given. With "nobody" the history is not asked for: the record's own times remain. */
  whose?: 'own' | 'nobody' | { userId: Id }
}

export interface PeopleView {
  /** Who has claimed the task and, once it is done, who completed it. */
  claimers?: boolean
  /** The meeting as it was arranged and, once it is closed, its record. */
  meeting?: boolean
  handlers?: HandlersView | false
}

/** A card for each who handles the task. What came of it stands there once the task is done. */
export interface HandlersView {
  name: boolean
  phone?: boolean
  /** Asks why the task was sent on or back. */
  reason?: boolean
  /** Just one card, which stands also while nobody is known. */
  firstOnly?: boolean
}

export interface RatingsView {
  ask: (taskId: Id) => Promise<TaskEvaluation[]>
  /** What the residents are called as evaluators, if not "居民". */
  residents?: string
}
