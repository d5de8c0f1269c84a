import { onScopeDispose, ref } from 'vue'
import { getMsg as askForCode } from '@/api/session'
import { toast } from '@/platform/toast'
import { store } from '@/store'
import { noteCode } from './session'

const PAUSE = 60 // seconds between two codes

/** Sends a code to a phone, and counts down until another may be asked for. The code belongs to the token, which comes first. */
export function useSmsCode(validatePhone: (phone: string) => boolean, token: () => Promise<void>) {
  const captchaTimer = ref(0)
  let timer: ReturnType<typeof setInterval> | undefined // of the request that counts: once stopped, it says nothing more
  let askedWith = '' // the token that the code belongs to
  const isVoid = () => !!askedWith && askedWith !== store.getToken()

  /** By the clock: a phone stops the timers of an app while its user reads the message. But clocks may be set back. */
  function start() {
    const end = Date.now() + PAUSE * 1000
    captchaTimer.value = PAUSE
    askedWith = ''
    return timer = setInterval(() => {
      captchaTimer.value = Math.max(0, Math.min(captchaTimer.value - 1, Math.ceil((end - Date.now()) / 1000)))
      if (isVoid()) stop()
      else if (!captchaTimer.value) clearInterval(timer) // the answer may still be on its way
    }, 1000)
  }

  function stop() {
    clearInterval(timer)
    timer = undefined
    captchaTimer.value = 0
    askedWith = ''
  }

  onScopeDispose(stop)

  /** True when a code is on its way that will count; says itself why not. */
  async function getMsg(phone: string) {
    if (!validatePhone(phone)) toast('请填写正确的手机号码！')
    else if (captchaTimer.value > 0) toast('请稍后获取')
    else {
      const mine = start()
      try {
        await token()
        if (mine !== timer) return false
        askedWith = store.getToken()
        noteCode()
        await askForCode({ PhoneNumbers: phone })
        return mine === timer && !isVoid()
      } catch {
        if (mine === timer) {
          stop()
          toast('获取验证码失败')
        }
      }
    }
    return false
  }

  return { captchaTimer, getMsg, stop }
}
