import { http } from '@/platform/http'
import { filesServer } from '@/settings'

/** The file that tells of new versions, and which doors to accounts are open. */
export interface AppUpdateConfig {
  version: string
  /** May hold HTML. */
  updateContent: string
  /** How Android applies it: 1 a resource package, 2 an installer, 3 a download page. */
  update: number
  wgtUrl: string
  appUrl: string
  appStore: string
  /** Of the package or installer: ECDSA with P-256 and SHA-256, r and s one after the other, in base64. */
  signature: string
  allowRegister: boolean
  allowLogout: boolean
}

let running: Promise<Partial<AppUpdateConfig>> | undefined

/** Several ask at the start of the app: they share one request. Rejects only when no answer came. */
export const fetchUpdateFile = () => running ??= ask().finally(() => { running = undefined })

async function ask(): Promise<Partial<AppUpdateConfig>> {
  const { data } = await http.send({
    url: `${filesServer}/appUpdateConfig.json`,
    header: { 'content-type': 'application/json', 'cache-control': 'no-cache' },
  })
  // whatever is no such file tells of nothing
  const config = (typeof data === 'object' ? data : null) as Partial<AppUpdateConfig> | null
  return typeof config?.version === 'string' ? config : { ...config, version: undefined }
}
