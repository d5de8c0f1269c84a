import type { VisitLog } from '@/api/logs'
import { usePage } from '@/platform/page'
import { open } from '@/platform/pages'
import { storage } from '@/platform/storage'

/** For a list: hands a log over to the page that shows it, at this route of the list's own edition. */
export function useLogOpener(route: string) {
  const page = usePage()
  page.onUnload(() => storage.remove('logsDetail'))

  return (log: VisitLog) => {
    storage.set('logsDetail', log)
    return open(`/${page.edition}/${route}`, { tiaozhuan: 'updated' })
  }
}
