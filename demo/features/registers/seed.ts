/*
 * Puts together the registers with which a demo community starts. Residents of the first grid and
 * the first villager lend their data to some of the registrations, so that a search for similar
 * people has something to find. The stores take another shape depending on the community's
 * version.
 */
import type { People, Resident } from '../../records/people'
import type { DemoCommunity } from '../../seed/communities'
import { nameOf, telOf } from '../../seed/names'
import type { PartyMember, Staff } from '../../seed/staff'
import type { QrCode } from './qrCodes'
import type { Registers } from './registers'
import type { Registration, Villager } from './residentRegistrations'
import { seedStores } from './seedStores'

export function seedRegisters(community: DemoCommunity, { grids, households, partyMembers }: Staff & People): Registers {
  const residents = households.filter(one => one.gridId === grids[0]!.id).flatMap(one => one.members)
  const villagers = ['田满仓', '田桂花', '谷有财'].map((name, i): Villager =>
    ({ id: 601 + i, name, tel: telOf(601 + i), address: `南塘村${i + 1}组` }))
  return {
    stores: seedStores(grids, community.version === 'birchley'),
    registrations: registrationsOf(residents.filter(one => one.tel), villagers[0]!),
    villagers,
    qrCodes: codesOf(partyMembers),
  }
}

/**
 * Takes residents by fixed position, so at least twelve with a phone are needed:
 * `residents[11]!.tel` throws on a shorter list. The slice just gives fewer entries if the list
 * ends early.
 */
function registrationsOf(residents: Resident[], villager: Villager): Registration[] {
  const given = ({ name, tel, address }: Villager) => ({ name, tel, address })
  const first = residents[0]!
  const registered: Partial<Registration>[] = [
    { ...given(residents[10]!), tel: residents[11]!.tel }, // with somebody else's phone, so that several are proposed
    { name: '幸福一家', tel: telOf(701), address: '' }, // nobody is proposed
    given(villager),
    { name: nameOf(702), tel: telOf(702), address: '望江路3号', isIgnore: true },
    ...residents.slice(20, 29).map((one, i) => ({ ...given(one), isIgnore: i === 5 })),
    { ...given(first), boundTo: { id: first.id, bindUserType: 1 } },
  ]
  // The defaults come before `...one`, so an entry's own `isIgnore` wins. Ids count up from 701,
  // and `infoNumber` runs 0, 1, 2, 3 and starts over.
  return registered.map((one, i) => ({ id: 701 + i, userId: 90_001 + i, infoNumber: i % 4, isIgnore: false, ...one }))
}

/** Twelve; the newest two belong to members of one name. */
function codesOf(partyMembers: PartyMember[]): QrCode[] {
  // Namesakes go first because ids count down: the entry at i = 0 gets id 12, the one at i = 11
  // gets id 1.
  const namesakes = partyMembers.filter(({ name }) => name === '李伟')
  return [...namesakes, ...partyMembers].slice(0, 12).map(({ userId }, i) =>
    ({ id: 12 - i, partyMemberId: userId, tel: telOf(801 + i), address: `${['清源路', '学府路', '桃园巷'][i % 3]}${i + 1}号院` }))
}
