import { computed, reactive, watch } from 'vue'
import { changeAbnormal, getAbnormalHouseInfo, type FamilyMemberRecord } from '@/api/household'
import type { Id } from '@/api/records'
import { useAnswer } from '@/composables/useAnswer'
import { hasGrant, showsNumbers, withoutEmptyNumbers } from '@/domain/person/access'
import { useAccessPoll } from '@/domain/person/useAccessPoll'
import { storage } from '@/platform/storage'
import { changesOf } from '@/units/changes'
import type { Edition } from '@/units/edition'

export const GONE = '该异常记录已被处理或删除！'

/** Edition v2 neither shows these nor sends them back. */
const unknownInV2 = { gender: undefined, residentsId: undefined, gridName: undefined, juZuDetailAddress: undefined }

/** The persons of a flagged household, and the corrections that wait on the phone until all are sent together. */
export function useCorrections(entryId: Id, edition: Edition) {
  const ask = async () =>
    (await getAbnormalHouseInfo(entryId)).map(member => edition === 'v2' ? { ...member, ...unknownInV2 } : member)

  const arrived = useAnswer(ask, '数据获取异常!')
  const renew = async () => (arrived.value = await ask())
  const isNumberShown = computed(() => showsNumbers(arrived.value ?? []))
  useAccessPoll(() => isNumberShown.value, renew)

  // where nobody has a number, only the grant tells whether they are hidden or missing
  const isGranted = useAnswer(() => hasGrant(storage.get('user')!), '', { immediate: false })
  watch(() => !!arrived.value?.length && !isNumberShown.value, isInDoubt => { if (isInDoubt) void isGranted.restart() })

  /** By person, only what the user has changed: all else is the server's, and follows it. */
  const corrections = reactive(new Map<number, Partial<FamilyMemberRecord>>())
  const corrected = (member: FamilyMemberRecord) => ({ ...member, ...corrections.get(member.id) })

  function correct(opened: FamilyMemberRecord, filled: FamilyMemberRecord) {
    const changes = { ...corrections.get(filled.id), ...changesOf({ opened, filled }) }
    if (!changes.idNumber) delete changes.idNumber // the server keeps its own
    corrections.set(filled.id, changes)
  }

  /** What a colleague has changed meanwhile stays changed. Who was corrected and is gone is told, never passed over. */
  async function send() {
    const current = await renew()
    if (!current.length) throw new Error(GONE)
    const gone = [...corrections.keys()].filter(id => !current.some(member => member.id === id))
    gone.forEach(id => corrections.delete(id))
    if (gone.length) throw new Error('有修改过的人员已不在本户，请核对！')
    await changeAbnormal(entryId, current.map(member => ({
      ...withoutEmptyNumbers(corrected(member)),
      residentialType: member.residentialType || 1,
    })))
  }

  return {
    arrived,
    /** With their corrections; missing until they have come. */
    members: computed(() => arrived.value?.map(corrected)),
    hasCorrections: computed(() => corrections.size > 0),
    hasAccess: computed(() => isNumberShown.value || !!isGranted.value),
    /** The server's own number is in sight, even if the user has typed another since. */
    cameWithNumber: ({ id }: FamilyMemberRecord) => arrived.value!.some(member => member.id === id && member.idNumber),
    hasTypedNumber: ({ id }: FamilyMemberRecord) => !!corrections.get(id)?.idNumber,
    correct,
    send,
  }
}
