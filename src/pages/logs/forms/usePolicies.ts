import { ref } from 'vue'
import { bodyOf, getAllContentList, getChannel } from '@/ceshi/news'
import { channelOf } from '@/domain/article/articles'
import { storage } from '@/platform/storage'

async function askTitles() {
  // The home keeps the id, or an empty text where there is no such channel; nothing, if it couldn't read the channels.
  const channelId = storage.get('xuanchuanchannelId') ?? channelOf('zhengcexuanchuan', await bodyOf(getChannel())) ?? ''
  if (channelId === '') return []
  return [...new Set((await bodyOf(getAllContentList(channelId))).data.map(({ title }) => title))]
}

/** The titles of the policies that are to be made known, each once; missing until the server has told them. */
export function usePolicies() {
  const titles = ref<string[]>()

  async function load() {
    titles.value ??= await askTitles()
    return titles.value
  }

  // ahead, while the form is being filled in; whoever needs them asks again
  load().catch((failure: unknown) => console.error('the policies can\'t be loaded', failure))
  return { titles, load }
}
