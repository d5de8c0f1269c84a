import { storage } from '@/platform/storage'

/** The current community ("shequ"), if one was chosen. */
export const GetCurrentSheqv = () => storage.get('shequmessage')
