import type { PartyMemberRecord } from '@/api/organisation'
import type { QrCodeRecord } from '@/api/registers'
import { roleTag } from '@/store/own'
import { visualImage } from '@/units/function'
import type { Option } from '@/units/options'

export const mayChangeCodes = () => roleTag() === 'GridMember'

export const rowsOf = (code: Partial<QrCodeRecord>) => [
  { label: '网格名称', value: code.gridName },
  { label: '网格员姓名', value: code.gridMemberName },
  { label: '党员姓名', value: code.partyMemberName },
  { label: '党员电话', value: code.partyMemberTel },
  { label: '服务电话', value: code.tel },
  { label: '服务范围', value: code.address },
]

/** Servers name a code's picture by its stored path, or by its full address. */
export const pictureAddress = (picture: string) => /^https?:\/\//i.test(picture) ? picture : visualImage(picture)

type Member = Pick<PartyMemberRecord, 'userId' | 'name' | 'tel'>

/** A code tells only its owner's name and phone. Where they leave a doubt, the owner is nobody rather than somebody else. */
export function ownerOf({ partyMemberName, partyMemberTel }: Partial<QrCodeRecord>, members: Member[]) {
  const named = members.filter(({ name }) => name && name === partyMemberName)
  const fitting = named.length > 1 ? named.filter(({ tel }) => tel && tel === partyMemberTel) : named
  return fitting.length === 1 ? fitting[0] : undefined
}

/** Members of one name are told apart by their phone numbers. */
export function memberOptions(members: Member[]): Option[] {
  const times = new Map<string, number>()
  for (const { name } of members) times.set(name, (times.get(name) ?? 0) + 1)
  return members.map(({ userId, name, tel }) => ({ text: tel && times.get(name)! > 1 ? `${name} ${tel}` : name, value: userId }))
}
