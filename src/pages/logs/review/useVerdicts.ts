import { replyrizhi, rizhiIstrue, type VisitLog } from '@/api/logs'
import type { Id } from '@/api/records'
import TextDialog from '@/components/dialogs/TextDialog.vue'
import type { PagedList } from '@/composables/usePagedList'
import { useSubmit } from '@/composables/useSubmit'
import { ask } from '@/platform/dialog'
import { overlay } from '@/platform/overlays'

const replyQuestion = { label: '回复内容:', placeholder: '请回复', button: '确认回复' }

/** A grid member answers the logs of a list, and marks those that are not true. */
export function useVerdicts(logs: PagedList<VisitLog>) {
  const { submit } = useSubmit()
  /** What was typed for each log: a dialog that is left and a sending that fails lose nothing. */
  const drafts = new Map<Id, string>()

  /** A success shows at once, so that its button is gone while the month is read anew. */
  const showing = (log: VisitLog, changes: Partial<VisitLog>) =>
    ({ busy: '提交中', changed: logs.reloadSameDepth, after: () => Object.assign(log, changes) })

  async function reply(log: VisitLog) {
    const onType = (text: string) => drafts.set(log.id, text)
    const reply = await overlay<string>(TextDialog, { ...replyQuestion, draft: drafts.get(log.id), onType })
    if (!reply) return
    await submit(() => replyrizhi(log.id, { reply }), { ...showing(log, { reply }), done: '回复成功!', failed: '回复失败!' })
  }

  async function doubt(log: VisitLog) {
    if (!await ask({ text: '是否确认该日志内容不属实？', isBad: true, closeMark: true })) return
    await submit(() => rizhiIstrue(log.id, false), { ...showing(log, { isTrue: false }), done: '修改成功!', failed: '修改是否属实失败!' })
  }

  return { reply, doubt }
}
