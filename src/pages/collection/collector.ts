import { storage } from '@/platform/storage'

/** Every list and search names the collector whose records it asks for. */
export const ofCollector = () => ({ UserId: storage.get('user')?.id ?? '' })

/** A page size that brings a list in one answer. */
export const ALL = 10_000
