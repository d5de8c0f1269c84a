import { ref } from 'vue'
import type { FamilyMemberRecord } from '@/api/household'
import { usePoll } from '@/composables/usePoll'
import { roleTag } from '@/store/own'

const POLL = 10_000 // ms

/** A grid member's access may end while she looks: as long as a page shows identity numbers, it asks again. */
export function useAccessPoll(isShown: () => boolean, askAgain: () => Promise<unknown>, failed = '数据获取异常!') {
  if (roleTag() === 'GridMember') usePoll(() => isShown() && askAgain(), POLL, failed)
}

/** The identity number that a member's form was opened with: empty from when the household comes without it. */
export function useShownNumber(member: FamilyMemberRecord | undefined, askHousehold: () => Promise<FamilyMemberRecord[]>) {
  const idNumber = ref(member?.idNumber)
  useAccessPoll(() => !!idNumber.value, async () => {
    if (!(await askHousehold()).some(one => one.id === member?.id && one.idNumber)) idNumber.value = ''
  })
  return idNumber
}
