import { ref } from 'vue'
import { delMeta, getMetas, metasContent, type HeldMeta } from '@/api/household'
import type { Id } from '@/api/records'
import { useFailure } from '@/composables/useFailure'
import { useSubmit } from '@/composables/useSubmit'
import { useEvent } from '@/platform/events'
import { overlay } from '@/platform/overlays'
import LabelDialog from './LabelDialog.vue'

/** The labels that the persons of a household hold, asked for when somebody's card is first opened. */
export function useLabels(removed: () => void) {
  const { submit } = useSubmit()
  const fail = useFailure()
  /** By person; whoever is missing has not been asked for. */
  const held = ref<Record<Id, HeldMeta[]>>({})
  const hasFailed = ref(false)
  /** By person, the question that counts: the answer to an earlier one may still hold a label that is gone. */
  const asked: Record<Id, unknown> = {}

  async function load(memberId: Id) {
    hasFailed.value = false
    try {
      const mine = asked[memberId] = getMetas({ Id: memberId })
      const [answer] = await mine
      if (asked[memberId] === mine) held.value[memberId] = answer?.metas ?? []
    } catch (failure) {
      hasFailed.value = true
      fail(failure, '获取标签失败!', 1000)
    }
  }

  useEvent('labelChange', ({ userId }) => { if (userId) void load(userId) })

  /** Shows what was filled in for a label; from there it can be taken back. */
  async function show(memberId: Id, metaId: Id, canDelete: boolean) {
    const isDeleted = await overlay<boolean>(LabelDialog, { content: metasContent(memberId, metaId), canDelete })
    if (!isDeleted) return
    await submit(() => delMeta(memberId, metaId), {
      of: `${memberId}/${metaId}`,
      failed: '删除失败,请重试!',
      done: '删除成功！',
      changed() {
        void load(memberId)
        removed()
      },
      after() {
        const labels = held.value[memberId]
        if (labels) held.value[memberId] = labels.filter(label => label.metaId !== metaId)
      },
    })
  }

  return { held, hasFailed, load, show, forget: () => { held.value = {} } }
}
