/*
 * Sorts a snapshot by its verdict and its push status, so that callers needn't compare the codes
 * themselves.
 */
import type { SnapshotRecord } from '@/api/opinion'
import { isAt } from '@/domain/task/rules'

// A snapshot is verified once and, if it has passed, published or not.

export const VERIFIED = 2
export const Push = { undecided: 0, published: 1, withheld: 2 } as const

/**
 * The push status counts only at `VERIFIED`: with `taskStatus` 1 and `pushStatus` 0 a snapshot
 * awaits its verdict, not its push.
 */
const hasPush = (snapshot: SnapshotRecord, push: number) => isAt(snapshot, VERIFIED) && snapshot.pushStatus === push

export const awaitsVerdict = (snapshot: SnapshotRecord) => snapshot.taskStatus < VERIFIED
export const awaitsPush = (snapshot: SnapshotRecord) => !!snapshot.isTrue && hasPush(snapshot, Push.undecided)

/**
 * A missing `isTrue` counts as a refusal here, just like `false`.
 */
export const isRefused = (snapshot: SnapshotRecord) => isAt(snapshot, VERIFIED) && !snapshot.isTrue
export const isPublished = (snapshot: SnapshotRecord) => hasPush(snapshot, Push.published)
export const isWithheld = (snapshot: SnapshotRecord) => hasPush(snapshot, Push.withheld)
