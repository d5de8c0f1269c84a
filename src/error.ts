import type { Outcome, RequestOptions } from './api/request'

/** Logs a failed call. Without its query, which can hold identity numbers. */
export function ApiErrorInit(res: Outcome, { method, url }: RequestOptions) {
  console.error({ type: 'api', res, req: `${method}:${url.split('?')[0]}` })
}
