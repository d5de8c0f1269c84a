/*
 * Leads a snapshot through its two decisions, the verdict and then the push. Each asks in a dialog
 * first and sends only once there is an answer. Both sendings share one `useSubmit` and the same
 * way of showing a success in the list, and `isSendingFor` is handed on from there for the
 * buttons.
 */
import { isPushSuishoupai, isTrueSuishoupai, type SnapshotRecord } from '@/api/opinion'
import type { Id } from '@/api/records'
import TextDialog from '@/components/dialogs/TextDialog.vue'
import type { PagedList } from '@/composables/usePagedList'
import { useSubmit, type Outcome } from '@/composables/useSubmit'
import { overlay } from '@/platform/overlays'
import DecisionDialog from './DecisionDialog.vue'
import { Push, VERIFIED } from './rules'

const verdictQuestion = {
  text: '请仔细核实确认拍一拍的视频和内容的合理性，审核通过后将无法撤回，您是否确认审核通过？', yes: '是', no: '否',
}
const reasonQuestion = { label: '不通过原因：', placeholder: '请输入原因', isBad: true }
const pushQuestion = { text: '推送后将在小程序拍一拍的推荐界面展示，请确认是否推送该条随手拍信息？', yes: '推送', no: '不推送' }

/** A grid member verifies the snapshots of a list, and publishes them or not. */
export function useDecisions(snapshots: PagedList<SnapshotRecord>) {
  const { isSendingFor, submit } = useSubmit()
  /** The last reason given for each snapshot: a sending that fails loses nothing. */
  const reasons = new Map<Id, string | undefined>()

  /** A success shows at once, so that its button is gone while the list is read anew. */
  const showing = (id: Id, changes: Partial<SnapshotRecord>): Omit<Outcome<unknown>, 'failed'> => ({
    of: id,
    changed: snapshots.reloadSameDepth,
    // Puts a new array in place of the old, with a changed copy of the one row; the other rows
    // stay the same objects. If the row is no longer in the list, nothing changes.
    after: () => { snapshots.rows = snapshots.rows.map(one => (one.id === id ? { ...one, ...changes } : one)) },
  })

  async function askVerdict(id: Id) {
    const passes = await overlay<boolean>(DecisionDialog, verdictQuestion)
    // `undefined` means that the dialog was left without an answer and must stay apart from
    // `false`, which goes on to ask for the reason.
    if (passes === undefined) return undefined
    if (passes) return { isTrue: true } as const
    const reason = await overlay<string>(TextDialog, { ...reasonQuestion, draft: reasons.get(id) })
    // Stored before anything is sent, so that the next attempt opens with this text as its draft.
    reasons.set(id, reason)
    // Without a reason there is no verdict, and `verify` then sends nothing.
    return reason ? { isTrue: false, reason } as const : undefined
  }

  async function verify({ id }: SnapshotRecord) {
    const verdict = await askVerdict(id)
    if (!verdict) return
    await submit(() => isTrueSuishoupai(id, verdict), {
      ...showing(id, { taskStatus: VERIFIED, isTrue: verdict.isTrue }), done: '核实成功!', failed: '核实失败,请重试!',
    })
  }

  async function push({ id }: SnapshotRecord) {
    // Both answers are decisions and are sent: yes as 1, no as 2. Only leaving the dialog keeps
    // the snapshot undecided at 0. Withholding has no success message of its own.
    const publishes = await overlay<boolean>(DecisionDialog, pushQuestion)
    if (publishes === undefined) return
    const pushStatus = publishes ? Push.published : Push.withheld
    await submit(() => isPushSuishoupai(id, { pushStatus }), {
      ...showing(id, { pushStatus }), done: publishes ? '推送成功!' : undefined, failed: '推送失败，请重试！',
    })
  }

  return { isSendingFor, verify, push }
}
