import { ref } from 'vue'
import { bodyOf, getAllContentList } from '@/ceshi/news'
import { storage } from '@/platform/storage'

/** The titles of the policies that are to be made known, each once; missing until the server has told them. */
export function usePolicies() {
  const channelId = storage.get('xuanchuanchannelId') ?? ''
  const titles = ref<string[] | undefined>(channelId === '' ? [] : undefined)

  async function load() {
    titles.value ??= [...new Set((await bodyOf(getAllContentList(channelId))).data.map(({ title }) => title))]
    return titles.value
  }

  // ahead, while the form is being filled in; whoever needs them asks again
  load().catch((failure: unknown) => console.error('the policies can\'t be loaded', failure))
  return { titles, load }
}
