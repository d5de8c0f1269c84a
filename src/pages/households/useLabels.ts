import { ref } from 'vue'
import { delMeta, getMetas, metasContent, type HeldMeta } from '@/api/household'
import type { Id } from '@/api/records'
import type { useSubmit } from '@/composables/useSubmit'
import { useEvent } from '@/platform/events'
import { overlay } from '@/platform/overlays'
import { $tip } from '@/platform/toast'
import { failureText } from '@/units/failure'
import LabelDialog from './LabelDialog.vue'

type Submit = ReturnType<typeof useSubmit>['submit']

/** The labels that the persons of a household hold, asked for when somebody's card is first opened. */
export function useLabels(submit: Submit, removed: () => void) {
  /** By person; whoever is missing has not been asked for. */
  const held = ref<Record<Id, HeldMeta[]>>({})
  const hasFailed = ref(false)

  async function load(memberId: Id) {
    hasFailed.value = false
    try {
      const [answer] = await getMetas({ Id: memberId })
      held.value[memberId] = answer?.metas ?? []
    } catch (failure) {
      hasFailed.value = true
      $tip(failureText(failure, '获取标签失败!'))
    }
  }

  useEvent('labelChange', ({ userId }) => { if (userId) void load(userId) })

  /** Shows what was filled in for a label; from there it can be taken back. */
  async function show(memberId: Id, metaId: Id, canDelete: boolean) {
    const isDeleted = await overlay<boolean>(LabelDialog, { content: metasContent(memberId, metaId), canDelete })
    if (!isDeleted) return
    await submit(() => delMeta(memberId, metaId), {
      failed: '删除失败,请重试!',
      done: '删除成功！',
      after() {
        void load(memberId)
        removed()
      },
    })
  }

  return { held, hasFailed, load, show, forget: () => { held.value = {} } }
}
