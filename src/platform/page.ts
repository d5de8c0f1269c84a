import { inject, onScopeDispose, onBeforeUnmount, type InjectionKey } from 'vue'
import { currentEdition, type Edition } from '@/units/edition'
import type { Listener, Moment } from './hooks'
import { back, topPage, whenClosed, whenOnTop, type OpenPage, type Query } from './pages'

export interface PageFrame {
  page: OpenPage
  scrollTo(top: number): void
}

export const pageKey: InjectionKey<PageFrame> = Symbol('page')

/**
 * What a page (or a component on it) gets from the phone. Listeners go with the component that set them.
 */
export function usePage() {
  const frame = inject(pageKey)
  if (!frame) throw new Error('usePage() works only inside a page')
  const { page, scrollTo } = frame

  const on = (moment: Moment) => (listener: Listener) => onScopeDispose(page.hooks.on(moment, listener))

  return {
    route: page.route.path,
    /** The edition whose copy this page is; a page without editions follows the current community. */
    edition: page.route.edition ?? currentEdition() as Edition,
    query: page.query as Readonly<Query>,
    setTitle: (title: string) => { page.title = title },
    scrollTo,
    isOnTop: () => topPage.value === page,
    /** Goes back; a page that is covered does so when the user returns to it. */
    leave: () => whenOnTop(page, back),
    /** Waits until the user is on this page; false when it closes before. */
    untilOnTop: () => new Promise<boolean>(resolve => {
      whenOnTop(page, () => resolve(true))
      whenClosed(page, () => resolve(false))
    }),
    onShow: on('show'),
    onHide: on('hide'),
    /** The user leaves with the arrow, the phone's key or a gesture; not heard when the page goes back by itself. */
    onUserBack: on('userBack'),
    onPullDown: on('pullDown'),
    onReachBottom: on('reachBottom'),
    onUnload: onBeforeUnmount,
  }
}
