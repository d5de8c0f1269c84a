/*
 * Leads from a scanned code to its result. A list of reports is offered for choice and the chosen
 * one is downloaded and opened; a request is looked up, shown in a dialog and then agreed to,
 * refused or opened for reading. Reading leaves the page, so the request is kept in `setAside` and
 * its dialog returns with the page.
 */
import { exportAuthor, exportList, type ExportRequestRecord } from '@/api/registers'
import { useFailure } from '@/composables/useFailure'
import { useSubmit } from '@/composables/useSubmit'
import { confirmGrant } from '@/domain/person/access'
import { openReport } from '@/platform/documents'
import { http } from '@/platform/http'
import { overlay } from '@/platform/overlays'
import { usePage } from '@/platform/page'
import { open } from '@/platform/pages'
import { scanCode } from '@/platform/scanner'
import { storage } from '@/platform/storage'
import { $tip, beginWaiting, hideLoading, showLoading, toast } from '@/platform/toast'
import { myTimeToLocal } from '@/units/date'
import ReportsDialog from './ReportsDialog.vue'
import RequestDialog, { type RequestAnswer } from './RequestDialog.vue'
import { actOf } from './requests'
import type { Directory, Scanner } from './roles'
import { meaningOf, type Report } from './scanned'

const WAIT = '请稍候...'

/** Scans a printed code, and shows what it stands for: a list of reports, or a grid member's request. */
export function useScanner({ kinds, decides }: Scanner, directory: Directory) {
  const { submit } = useSubmit()
  const fail = useFailure()

  async function scan() {
    const text = await scanCode({ kinds })
    if (!text) return
    const meaning = meaningOf(text, decides)
    if (!meaning) $tip('不识别该二维码，请重试！')
    else if ('reports' in meaning) await offer(meaning.reports)
    else await lookUp(meaning.request)
  }

  async function offer(reports: Report[]) {
    toast('扫码成功！', 800, 'success')
    const report = await overlay<Report>(ReportsDialog, { reports })
    if (report) await openReport(() => http.download(report.url), `${report.name}.pdf`)
  }

  async function lookUp(guid: string) {
    // Asked again after the request, before a result or failure is shown or the loading sign is
    // hidden, so a lookup that is no longer waited for leaves the screen alone.
    const isWaiting = beginWaiting()
    showLoading(WAIT)
    try {
      const { data: [request] } = await exportList({ Guid: guid })
      // Thrown so that an empty answer gets the same message as a failed request.
      if (!request) throw new Error('no such request')
      // Not awaited, or the loading sign would stay until the dialog is answered. The date is
      // converted here and not in `show`, which may run several times with the same request.
      if (isWaiting()) void show({ ...request, createDate: myTimeToLocal(request.createDate) })
    } catch (failure) {
      if (isWaiting()) fail(failure, '获取导出信息失败，请重试!', 1000)
    } finally {
      if (isWaiting()) hideLoading()
    }
  }

  /** Waits until the user comes back from reading its whole text. */
  let setAside: ExportRequestRecord | undefined
  // Cleared at once, so that the dialog returns for one visit only.
  usePage().onShow(() => {
    if (setAside) void show(setAside)
    setAside = undefined
  })

  async function show(request: ExportRequestRecord): Promise<void> {
    const answer = await overlay<RequestAnswer>(RequestDialog, { request })
    if (answer === 'read') {
      storage.set('exportcontent', request)
      await open(`/${directory}/work/exportcontent`)
      // Set after `open` has succeeded; if it fails, no dialog is left to come back later.
      setAside = request
    } else if (answer === 'refuse') {
      await decide(request, false)
    } else if (answer === 'agree') {
      // Whoever backs out of the confirmation returns to the dialog of the same request.
      await (await confirmGrant(actOf(request.recordType).right) ? decide(request, true) : show(request))
    }
  }

  const decide = ({ id }: ExportRequestRecord, isAgreed: boolean) => submit(() => exportAuthor(id, { isAgreed }), {
    busy: WAIT,
    ...isAgreed
      ? { done: '确认授权成功!', failed: '确认授权失败!' }
      : { done: '撤销授权成功!', failed: '撤销授权失败!' },
  })

  return scan
}
