import { computed, markRaw, nextTick, shallowReactive, type Component } from 'vue'
import AskDialog from '@/components/dialogs/AskDialog.vue'
import { CodeIsGone } from './code'
import { keepFocus } from './focus'
import { prepareRestart } from './install'
import { toast, withPatience } from './toast'

interface Overlay {
  id: number
  component: Component
  props: object
  close: (result?: unknown) => void
}

/** Dialogs and pickers that lie over the pages, drawn by `components/shell/OverlayHost.vue`. */
export const overlays = shallowReactive<Overlay[]>([])
export const hasOverlay = computed(() => overlays.length > 0)

let lastId = 0

/** Shows a component until it emits "done"; resolves with what it gave, or with nothing when it was dismissed. */
export function overlay<Result>(component: Component, props: object = {}): Promise<Result | undefined> {
  const before = document.activeElement
  return new Promise(resolve => {
    const shown: Overlay = {
      id: ++lastId,
      component: markRaw(component),
      props,
      close(result) {
        const at = overlays.indexOf(shown)
        if (at >= 0) overlays.splice(at, 1)
        resolve(result as Result | undefined)
        // a page under an overlay can't hold the focus
        void nextTick(() => {
          if (before instanceof HTMLElement) before.focus({ preventScroll: true })
          void keepFocus() // what was there may have gone, too
        })
      },
    }
    overlays.push(shown)
  })
}

/** The overlay whose code is on its way, as long as the user stays on the page that asked for it. */
let awaited: Promise<unknown> | undefined

/** The same for a component whose code is loaded when it is first used; a second tap meanwhile opens nothing more. */
export async function lateOverlay<Result>(load: () => Promise<{ default: Component }>, props: object = {}) {
  if (awaited) return undefined
  const code = awaited = load()
  try {
    const { default: component } = await withPatience(code)
    return awaited === code ? overlay<Result>(component, props) : undefined
  } catch (error) {
    console.error('an overlay can\'t be loaded', error)
    if (awaited === code) sayCodeIsMissing(error, '加载失败，请重试！')
    return undefined
  } finally {
    if (awaited === code) awaited = undefined
  }
}

/** Says why code has not come: in these words where a retry can help. */
export function sayCodeIsMissing(error: unknown, words: string) {
  if (error instanceof CodeIsGone) void offerRestart()
  else toast(words)
}

/** The way on when a newer build has replaced the running one's code. The question comes with the start, so it is there. */
export async function offerRestart() {
  const question = { title: '应用已更新', text: '重新打开后才能继续，\n尚未提交的内容不会保留。', confirm: '重新打开' }
  if (!await overlay(AskDialog, question)) return
  if (await withPatience(prepareRestart())) location.reload()
  else toast('请先关闭本应用的其他窗口，再重新打开', 4000)
}

/** The back key closes what lies on top first. True when there was something to close. */
export function dismissOverlay() {
  const top = overlays[overlays.length - 1]
  top?.close()
  return !!top
}

export function dismissAllOverlays() {
  awaited = undefined
  while (dismissOverlay());
}
