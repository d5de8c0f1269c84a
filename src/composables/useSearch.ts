import { reactive } from 'vue'

/** The words of a `SearchBar`. A list asks for those that were `wanted`: typing alone changes nothing for its next pages. */
export function useSearch(reload: () => void) {
  const search = reactive({
    typed: '',
    wanted: '',
    start() {
      search.wanted = search.typed
      reload()
    },
    /** Back to the whole list. */
    clear() {
      search.typed = ''
      search.start()
    },
  })
  return search
}
