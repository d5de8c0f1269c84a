import { storage } from '@/platform/storage'

/** Every list and search names the collector whose records it asks for. */
export const ofCollector = () => ({ UserId: storage.get('user')?.id ?? '' })
