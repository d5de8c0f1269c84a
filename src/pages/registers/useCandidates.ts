import { computed, reactive, ref } from 'vue'
import { getSimilarList, getSimilarPerson, type ResidentRegistration } from '@/api/registers'
import { usePagedList } from '@/composables/usePagedList'
import { registerPaging } from './useRegister'

const RESIDENT = 1
const noSearch = { name: '', address: '', tel: '' }

/**
 * The persons that a registration may belong to: the server's proposals first, then those that the user searches for.
 * Each of the two is a list of its own, so that a late answer for one never shows in the other.
 */
export function useCandidates({ id }: ResidentRegistration) {
  const isSearching = ref(false)
  const form = reactive({ ...noSearch })
  let wanted = {}

  const found = usePagedList(
    ({ Page, PageSize }) => getSimilarList({ page: Page, pageSize: PageSize, BindUserType: RESIDENT, ...wanted }),
    { ...registerPaging, immediate: false },
  )

  const proposed = usePagedList(async () => {
    const persons = await getSimilarPerson(id)
    if (!persons.length && !isSearching.value) search()
    return persons
  }, { ...registerPaging, size: Infinity }) // they all come at once

  function search() {
    isSearching.value = true
    wanted = Object.fromEntries(Object.entries(form).filter(([, text]) => text))
    void found.reload()
  }

  function reset() {
    Object.assign(form, noSearch)
    search()
  }

  return { candidates: computed(() => isSearching.value ? found : proposed), isSearching, form, search, reset }
}
