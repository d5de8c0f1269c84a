import { ref, shallowRef } from 'vue'
import { fetchUpdateFile, type AppUpdateConfig } from '@/api/update'
import { version } from '@/settings'
import { isNewer } from '@/units/version'

/** The user has tried to update, and there was nothing to be had. */
let goesOn = false

/** What the update file means for a page before the login. */
export function useUpdateFile() {
  const allowRegister = ref(false)
  const newer = shallowRef<Partial<AppUpdateConfig>>()

  fetchUpdateFile().then(file => {
    allowRegister.value = !!file.allowRegister
    if (!goesOn && file.version && isNewer(file.version, version)) newer.value = file
  }, () => {})

  function goOn() {
    goesOn = true
    newer.value = undefined
  }

  return { allowRegister, newer, goOn }
}
