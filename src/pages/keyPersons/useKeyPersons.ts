import { ref, watch } from 'vue'
import { getImportant } from '@/api/household'
import { usePagedList } from '@/composables/usePagedList'
import { usePoll } from '@/composables/usePoll'

const POLL = 10_000 // ms
const FAILED = '获取人员信息列表失败!'

/**
 * The key persons at an address, for as long as the user may see them.
 *
 * @param isAccessTimed access to sensitive data may begin or end at any moment, as it does for grid members
 */
export function useKeyPersons(address: () => string, isAccessTimed: boolean) {
  /** Not known before the first answer. */
  const hasAccess = ref<boolean>()
  let asked = 0
  let answered = 0

  /** Every answer tells whether there is access, unless a later question has overtaken it. */
  async function ask(query: Parameters<typeof getImportant>[0]) {
    const mine = ++asked
    const answer = await getImportant(query)
    if (mine > answered) {
      answered = mine
      hasAccess.value = !!answer
    }
    return (hasAccess.value && answer) || []
  }

  const persons = usePagedList(paging => ask({ ...paging, Address: address() }), { failed: FAILED })
  watch(hasAccess, has => { if (!has) persons.rows = [] })

  async function checkAccess() {
    const hadAccess = hasAccess.value
    await ask({ Page: 1, PageSize: 10 })
    if (hasAccess.value && !hadAccess) void persons.reload()
  }
  if (isAccessTimed) usePoll(checkAccess, POLL, FAILED)

  return { persons, hasAccess }
}
