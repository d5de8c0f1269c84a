import { isOvertaken } from './storage'
import { toast } from './toast'

/** Outlives the new start, and only in this tab. */
const MARK = 'civora.overtaken'

/**
 * When somebody has logged in or out in another tab, this one starts anew with what holds now, and says why. A real
 * reload: nothing that was begun for the earlier session goes on. A hidden tab waits until it is looked at.
 */
export function followOtherTabs() {
  function look() {
    if (document.hidden || !isOvertaken()) return
    sessionStorage.setItem(MARK, 'true')
    location.reload()
  }
  addEventListener('storage', look)
  document.addEventListener('visibilitychange', look)

  if (sessionStorage.getItem(MARK)) toast('您已在其他窗口登录或退出，本页已更新', 4000)
  sessionStorage.removeItem(MARK)
  look()
}
