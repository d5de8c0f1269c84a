import { reactive, ref } from 'vue'
import { getLogin, passwordLogin } from '@/api/session'
import type { Agreement } from '@/components/AgreementLinks.vue'
import { useSubmit } from '@/composables/useSubmit'
import { ask } from '@/platform/dialog'
import { lateOverlay } from '@/platform/overlays'
import { usePage } from '@/platform/page'
import { open } from '@/platform/pages'
import { storage } from '@/platform/storage'
import { toast } from '@/platform/toast'
import { store } from '@/store'
import { isRefusal } from '@/units/failure'
import { isMobileNumber } from './phone'
import { askUser, enter, prepareToken, sendLogin, SEVERAL_ACCOUNTS, tokenForCode, tokenReady } from './session'
import { useCaptcha } from './useCaptcha'
import { useSmsCode } from './useSmsCode'

/** The pages that log a user in share everything but the way to a community; `LoginForms` draws what this holds. */
export function useLogin(hasCommunity = () => true) {
  const page = usePage()
  const { isSending, submit } = useSubmit()
  const { captchaTimer, getMsg, stop } = useSmsCode(isMobileNumber, tokenForCode)

  const form = ref<'sms' | 'account'>('sms')
  const content = reactive<Parameters<typeof getLogin>[0]>({ phoneNumber: '', msgcaptcha: '' })
  const contentmima = reactive({ account: '', password: '', captcha: '' }) // mima 密码: the form with a password
  const { captcha, renew, drop } = useCaptcha(contentmima, tokenForCode, '获取验证码失败')
  const checked = ref(false)

  /** Says so and gives true when a community has to be chosen first. */
  function lacksCommunity() {
    if (hasCommunity()) return false
    void tell('请点击“请选择”按钮选择要登录的社区！')
    return true
  }

  function settaber(chosen: typeof form.value) {
    if (lacksCommunity()) return
    form.value = chosen
    if (chosen === 'sms') Object.assign(content, { phoneNumber: '', msgcaptcha: '' })
    else Object.assign(contentmima, { account: '', password: '', captcha: '' })
    void imgChange()
  }

  /** Another picture, where one is shown. */
  const imgChange = async () => { if (form.value === 'account') await renew() }

  function replacePicture() {
    drop()
    return imgChange()
  }

  /** After a change of community, or when the token belongs to a user who may not work here. */
  function renewToken() {
    stop()
    return Promise.allSettled([prepareToken(), replacePicture()])
  }

  async function sendCode() {
    if (!lacksCommunity() && await getMsg(content.phoneNumber)) toast('验证码已发送！', 1500, 'success')
  }

  function isFilled() {
    if (form.value === 'sms') {
      if (content.phoneNumber && content.msgcaptcha) return true
      void tell('请输入手机号或验证码!')
      return false
    }
    const missing = !contentmima.account ? '请输入账号！'
      : !contentmima.password ? '请输入密码！'
      : !contentmima.captcha ? '请输入验证码！' : ''
    if (missing) toast(missing)
    return !missing
  }

  function login() {
    contentmima.account = contentmima.account.replace(/[\s\p{Cf}]/gu, '') // blanks and unseen marks of a copied phone number
    if (!hasCommunity()) toast('请选择社区！')
    else if (isFilled()) {
      if (checked.value) void submit(send, { failed: '登录失败,请重试!' })
      else void askConsent()
    }
  }

  async function send() {
    await tokenReady()
    const token = store.getToken()
    try {
      const answer = form.value === 'sms'
        ? await sendLogin({ phone: content.phoneNumber }, () => getLogin(content))
        : await sendLogin({ account: contentmima.account }, () => passwordLogin(contentmima))
      if (!answer) return
      const user = answer.code !== SEVERAL_ACCOUNTS && await askUser()

      // waits for a user who has gone to another page; void once another community was chosen there
      if (!await page.untilOnTop() || token !== store.getToken()) return

      if (!user) {
        stop() // the code is used: whoever comes back needs another
        return await open('/pages/login/multiAccountLogin', { list: JSON.stringify(answer.list ?? []) })
      }
      const outcome = await enter(user)
      if (outcome === 'noConsent') void askConsent()
      if (outcome === 'noRight') void renewToken()
    } catch (failure) {
      if (store.getToken() && token !== store.getToken()) return // when there is none, the server has ended this one
      if (isRefusal(failure)) void replacePicture() // else the token may be logged in already
      throw failure
    }
  }

  /* ---- agreement and privacy policy ---- */

  function agree(isAgreed: boolean) {
    checked.value = isAgreed
    storage.set('yinsiCommit', isAgreed)
  }

  /** An agreement opened from the question: the question comes back with the user. */
  let isReading = false

  async function askConsent() {
    const answer = await lateOverlay<boolean | Agreement>(() => import('./ConsentDialog.vue'))
    if (typeof answer === 'boolean') agree(answer)
    else if (answer) {
      isReading = true
      await open('/pages/login/yinsi', { state: answer })
    }
  }

  page.onShow(() => {
    if (isReading) void askConsent()
    isReading = false
  })

  return reactive({
    form, content, contentmima, captcha, captchaTimer, checked, isSending,
    hasCommunity, lacksCommunity, settaber, imgChange, renewToken, sendCode, login, askConsent, agree,
  })
}

/** A message that waits until it is read. */
const tell = (text: string) => ask({ text, cancel: '' })
