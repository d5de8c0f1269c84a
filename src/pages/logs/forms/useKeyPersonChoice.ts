import { getImportant } from '@/api/household'
import { wholeList } from '@/api/records'
import { useFailure } from '@/composables/useFailure'
import { useLatest } from '@/composables/useLatest'
import { pickOne } from '@/platform/pickers'
import { withPatience } from '@/platform/toast'

/** Lets the grid member choose among the key persons, who are asked for only then. Without access there are none. */
export function useKeyPersonChoice() {
  const latest = useLatest()
  const fail = useFailure()

  return async function chooseKeyPerson(currentId: number) {
    try {
      const persons = await latest(withPatience(wholeList(async paging => await getImportant(paging) || { data: [] })))
      const options = persons.map(({ id, name }) => ({ text: name || '无', value: id }))
      const chosen = await pickOne({ title: '走访对象', options, value: currentId })
      return persons.find(({ id }) => id === chosen)
    } catch (failure) {
      fail(failure, '加载失败，请重试！')
      return undefined
    }
  }
}
