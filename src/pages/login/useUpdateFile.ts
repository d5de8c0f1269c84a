import { computed, ref, shallowRef } from 'vue'
import { fetchUpdateFile, type AppUpdateConfig } from '@/api/update'
import { version } from '@/settings'
import { isNewer } from '@/units/version'

/** The user has tried to update, and there was nothing to be had: no page says it again. */
const goesOn = ref(false)

/** What the update file means for a page before the login. */
export function useUpdateFile() {
  const file = shallowRef<Partial<AppUpdateConfig>>({})
  fetchUpdateFile().then(answer => { file.value = answer }, () => {})

  return {
    allowRegister: computed(() => !!file.value.allowRegister),
    newer: computed(() => !goesOn.value && isNewer(file.value.version ?? '', version) ? file.value : undefined),
    goOn: () => { goesOn.value = true },
  }
}
