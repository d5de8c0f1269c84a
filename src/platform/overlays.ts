import { computed, markRaw, nextTick, shallowReactive, type Component } from 'vue'
import AskDialog from '@/components/dialogs/AskDialog.vue'
import { CodeIsGone } from './code'
import { keepFocus } from './focus'
import { prepareRestart } from './install'
import { beginWaiting, toast, withPatience } from './toast'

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

/** Whether the user waits for an overlay whose code is on its way. */
let isAwaited = () => false

/**
 * Loads what a tap needs, when it is first used. A second tap meanwhile loads nothing more. Gives nothing when the user has
 * gone elsewhere, or when it can't be had: that is said in the words of `failed`.
 */
export async function lateCode<Code>(load: () => Promise<Code>, failed = '加载失败，请重试！', duration?: number) {
  if (isAwaited()) return undefined
  const isWaiting = isAwaited = beginWaiting()
  try {
    const code = await withPatience(load())
    return isWaiting() ? code : undefined
  } catch (error) {
    console.error('an overlay can\'t be loaded', error)
    if (isWaiting()) sayCodeIsMissing(error, failed, duration)
    return undefined
  } finally {
    if (isAwaited === isWaiting) isAwaited = () => false
  }
}

/** The same as `overlay` for a component whose code is loaded when it is first used. */
export async function lateOverlay<Result>(load: () => Promise<{ default: Component }>, props: object = {}) {
  const code = await lateCode(load)
  return code && overlay<Result>(code.default, props)
}

/** Says why code has not come: in these words where a retry can help. */
export function sayCodeIsMissing(error: unknown, words: string, duration?: number) {
  if (error instanceof CodeIsGone) void offerRestart()
  else toast(words, duration)
}

/** The way on when a newer build has replaced the running one's code. The question comes with the start, so it is there. */
export async function offerRestart() {
  const question = { title: '应用已更新', text: '重新打开后才能继续，\n尚未提交的内容不会保留。', confirm: '重新打开' }
  if (!await overlay(AskDialog, question)) return
  const isWaiting = beginWaiting()
  const isReady = await withPatience(prepareRestart())
  if (!isWaiting()) return
  if (isReady) location.reload()
  else toast('请先关闭本应用的其他窗口，再重新打开', 4000)
}

/** The back key closes what lies on top first. True when there was something to close. */
export function dismissOverlay() {
  const top = overlays[overlays.length - 1]
  top?.close()
  return !!top
}

export function dismissAllOverlays() {
  while (dismissOverlay());
}
