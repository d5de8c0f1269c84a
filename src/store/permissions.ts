import { ask } from '@/platform/dialog'
import { nativePlugin } from '@/platform/native'
import { overlay } from '@/platform/overlays'
import { storage } from '@/platform/storage'

const photos = { title: '相机/相册使用权限说明', content: '便于您使用该功能上传您的照片/图片等场景' }
const reasons = {
  READ_EXTERNAL_STORAGE: photos,
  CAMERA: photos,
  CALL_PHONE: { title: '拨号使用权限说明', content: '便于您使用该功能进行拨打电话场景' },
}

type Permission = keyof typeof reasons

/** 1: granted; 0: refused this time; -1: refused for good; a record: the question itself failed. */
type PermissionAnswer = 1 | 0 | -1 | { code: number; message: string }

/** Asks for a permission of the phone, with the reason for it the first time. Go on only on exactly 1. */
export async function requestPermissions(name: Permission): Promise<PermissionAnswer> {
  const phone = nativePlugin('permissions')
  if (!phone) return 1
  const asking = askPhone(name)
  if (!storage.get(name)) void explain(name, asking)
  const answer = await asking
  storage.set(name, answer !== 0) // refused this time: the reason is shown again next time
  if (answer !== 1 && answer !== 0) void offerSettings()
  return answer
}

async function askPhone(name: Permission): Promise<PermissionAnswer> {
  try {
    const { granted, refused, refusedForGood } = await nativePlugin('permissions')!.request(`android.permission.${name}`)
    if (refusedForGood.length) return -1
    return granted.length && !refused.length ? 1 : 0
  } catch (failure) {
    const { code, message } = failure as { code: number; message: string }
    console.error(`申请权限错误：${code} ${message}`)
    return { code, message }
  }
}

/** Says why, as long as the system's question stands. */
async function explain(name: Permission, asking: Promise<unknown>) {
  const { default: PermissionReason } = await import('@/components/dialogs/PermissionReason.vue')
  await overlay(PermissionReason, { ...reasons[name], asking })
}

async function offerSettings() {
  if (await ask({ text: '操作权限已被拒绝，请手动前往设置', confirm: '立即设置' })) nativePlugin('permissions')?.openSettings()
}
