import { installInterceptors } from './api/interceptors'
import { fetchUpdateFile } from './api/update'
import { followForeground } from './platform/foreground'
import { keepOnPhone } from './platform/install'
import { nativePlugin } from './platform/native'
import { followPushMessages } from './platform/notifications'
import { followOtherTabs } from './platform/otherTabs'
import { followHistory, relaunch } from './platform/pages'
import { lockPortrait } from './platform/phone'
import { toast } from './platform/toast'
import { version } from './settings'
import { isNewer } from './units/version'

/** Everything that happens once, at the start of the app. The entry page itself asks for a session token. */
export async function launch() {
  installInterceptors()
  followHistory()
  followForeground()
  await relaunch('/pages/login/temporary')
  // one that fails keeps no other from its work
  const steps = [
    followOtherTabs, blockScreenshots, lockPortrait, followPushMessages, logNewerVersion, fetchFormPieces, keepOnPhone,
  ]
  await Promise.allSettled(steps.map(async step => step()))
}

const blockScreenshots = () => nativePlugin('Ostrel-App-Manage')?.disableScreenShot()

const FIRST_REQUESTS = 1000 // ms in which the first screen has the line for itself

/** What every form needs comes unasked: by the time it is tapped, the signal may have gone. */
async function fetchFormPieces() {
  await new Promise(resolve => setTimeout(resolve, FIRST_REQUESTS))
  await Promise.all([import('./components/dialogs/PickerSheet.vue'), import('./pages/login/ConsentDialog.vue')])
}

async function logNewerVersion() {
  try {
    const config = await fetchUpdateFile()
    if (config.version) console.info({ flag: isNewer(config.version, version), res: config })
  } catch {
    toast('获取更新数据失败', 3000)
  }
}
