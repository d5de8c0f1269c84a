import { computed, reactive } from 'vue'
import { changeAbnormal, getAbnormalHouseInfo, type FamilyMemberRecord } from '@/api/household'
import type { Id } from '@/api/records'
import type { Edition } from '@/codes/edition'
import { useAnswer } from '@/composables/useAnswer'
import { withChanges } from '@/units/changes'

/** Edition v2 neither shows these nor sends them back. */
const unknownInV2 = { gender: undefined, residentsId: undefined, gridName: undefined, juZuDetailAddress: undefined }

/** The persons of a flagged household, and the corrections that wait on the phone until all are sent together. */
export function useCorrections(entryId: Id, edition: Edition) {
  const ask = async () =>
    (await getAbnormalHouseInfo(entryId)).map(member => edition === 'v2' ? { ...member, ...unknownInV2 } : member)

  const arrived = useAnswer(ask, '数据获取异常!')
  const asArrived = (id: number) => arrived.value?.find(one => one.id === id)
  const corrected = reactive(new Map<number, FamilyMemberRecord>())

  const withCorrection = (current: FamilyMemberRecord) => corrected.has(current.id)
    ? withChanges(current, { opened: asArrived(current.id)!, filled: corrected.get(current.id)! })
    : current

  /** What a colleague has changed meanwhile stays changed. */
  async function send() {
    const current = await ask()
    if (!current.length) throw new Error('该异常记录已被处理或删除!')
    await changeAbnormal(entryId, current.map(member => ({ ...withCorrection(member), residentialType: 1 })))
  }

  return {
    arrived,
    /** With their corrections; missing until they have come. */
    members: computed(() => arrived.value?.map(member => corrected.get(member.id) ?? member)),
    hasCorrections: computed(() => corrected.size > 0),
    asArrived,
    correct: (member: FamilyMemberRecord) => { corrected.set(member.id, member) },
    send,
  }
}
