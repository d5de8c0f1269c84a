import { http, TIMEOUT } from '@/platform/http'

type CmsRequest = Omit<Parameters<typeof http.send>[0], 'timeout'>

/** Asks the content-management system ("CMS") at `base`; resolves with its whole answer, whatever the status. */
export const request = <T>(options: CmsRequest, base: string) =>
  http.send<T>({ ...options, url: `${base}/${options.url}`, timeout: TIMEOUT.article })
