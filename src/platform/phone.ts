import { store } from '@/store'
import { follow } from './links'

/** A whole mobile number stands for itself: another may follow. Others may begin with an area code in brackets. */
const NUMBER = /1[3-9](?:[ \p{Pd}]?\d){9}(?!\d)|(?:(?:\+86|0\d{2,3})[)）]|\+?\d)[\d \p{Pd}]*/u

/** Calls the first number in a text such as "(0555)0101 转 8". Some servers write a phone number as a number. */
export async function callPhone(text: string | number) {
  const number = String(text).match(NUMBER)?.[0].replace(/[^+\d]/g, '')
  if (number && await store.requestPermissions('CALL_PHONE') === 1) follow({ href: `tel:${number}` })
}

/** One long buzz. */
export const vibrate = () => void navigator.vibrate?.(400)

/** Phones that can't hold the app upright refuse. */
export const lockPortrait = async () => {
  await (screen.orientation as { lock?: (to: string) => Promise<void> } | undefined)?.lock?.('portrait-primary')
}
