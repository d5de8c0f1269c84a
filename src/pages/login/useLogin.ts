import { reactive, ref } from 'vue'
import { getLogin, getOnline, passwordLogin } from '@/api/session'
import type { Agreement } from '@/components/AgreementLinks.vue'
import { useSubmit } from '@/composables/useSubmit'
import type { HttpAnswer } from '@/platform/http'
import { lateOverlay } from '@/platform/overlays'
import { usePage } from '@/platform/page'
import { open } from '@/platform/pages'
import { storage } from '@/platform/storage'
import { toast } from '@/platform/toast'
import { store } from '@/store'
import { isMobileNumber } from './phone'
import { enter, newCaptcha, prepareToken } from './session'
import { useSmsCode } from './useSmsCode'

const SEVERAL_ACCOUNTS = 50001

/** The pages that log a user in share everything but the way to a community; `LoginForms` draws what this holds. */
export function useLogin(hasCommunity = () => true) {
  const page = usePage()
  const { isSending, submit } = useSubmit()
  const { captchaTimer, getMsg } = useSmsCode(isMobileNumber)

  const form = ref<'sms' | 'account'>('sms')
  const content = reactive<Parameters<typeof getLogin>[0]>({ phoneNumber: '', msgcaptcha: '' })
  const contentmima = reactive({ account: '', password: '', captcha: '' }) // mima 密码: the form with a password
  const captcha = ref('') // the source of the picture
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
  async function imgChange() {
    if (form.value !== 'account') return
    try {
      captcha.value = await newCaptcha()
      contentmima.captcha = '' // was read from the earlier picture
    } catch {
      toast('获取验证码失败')
    }
  }

  /**
   * After a change of community, and after a refusal: the server may have forgotten the token, or bound it to a user who
   * may not work here. Without a token for now, the login asks again.
   */
  const renewToken = () => prepareToken().then(imgChange, () => {})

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
    if (!hasCommunity()) toast('请选择社区！')
    else if (isFilled()) {
      if (checked.value) void submit(send, { failed: '登录失败,请重试!' })
      else void askConsent()
    }
  }

  async function send() {
    try {
      if (!store.getToken()) await prepareToken()
      const answer = form.value === 'sms' ? await getLogin(content) : await passwordLogin(contentmima)
      if (answer && answer.code === SEVERAL_ACCOUNTS) {
        await open('/pages/login/multiAccountLogin', { list: JSON.stringify(answer.list ?? []) })
      } else if (answer) await complete()
    } catch (failure) {
      void renewToken()
      throw failure
    }
  }

  async function complete() {
    const outcome = await enter()
    if (outcome === 'consent') void askConsent()
    if (outcome === 'refused') {
      toast('您没有登录权限!')
      void renewToken()
    }
    return outcome
  }

  /** Goes on with the session that the phone still holds. Only the server can end it: without its answer nobody knows. */
  async function resume() {
    try {
      await getOnline()
    } catch (failure) {
      const { statusCode = 500 } = failure as Partial<HttpAnswer>
      return statusCode < 500 ? 'ended' : 'unknown'
    }
    return complete()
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
    lacksCommunity, settaber, imgChange, renewToken, sendCode, login, resume, agree,
  })
}

/** A message that waits until it is read. */
const tell = (text: string) => lateOverlay(() => import('@/components/AskDialog.vue'), { text, cancel: '' })
