import { ref } from 'vue'
import { imagecaptch } from '@/api/session'
import { useLatest } from '@/composables/useLatest'
import { toast } from '@/platform/toast'

/**
 * The picture whose text a form asks for. It belongs to the token, which therefore comes first.
 *
 * @param token the way to it
 * @param failed said when another can't be had, and the old one stays; without it, failures stay unsaid
 */
export function useCaptcha(form: { captcha: string }, token: () => Promise<void>, failed = '') {
  const latest = useLatest()
  const captcha = ref('') // the source of the picture

  async function ask() {
    await latest(token())
    return latest(imagecaptch())
  }

  async function renew() {
    try {
      captcha.value = await ask().catch(ask) // the server may have ended the token: the second try has another
      form.captcha = '' // was read from the earlier picture
    } catch {
      if (failed) toast(failed)
    }
  }

  /** For a picture that has served: on a slow line it would be read again before the next one is there. */
  function drop() {
    captcha.value = form.captcha = ''
  }

  return { captcha, renew, drop }
}
