import { patch } from './request'
import { inHuiji } from './path'
import type { Id } from './records'

/** The secretary's review of a community affair: an opinion when it passes, a reason when it doesn't. */
export interface SecretaryReview {
  isThrough: boolean
  reason: string
  secretaryOpinions: string
}

/** Async, so that a community without this service gives a rejected promise. */
export const PatchSecretaryOptions = async (id: Id, review: Partial<SecretaryReview>) =>
  patch(inHuiji`/communityaffairs/secretaryopinions?id=${id}`, {
    isThrough: true, reason: '', secretaryOpinions: '', ...review,
  })
