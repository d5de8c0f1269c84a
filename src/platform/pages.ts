import { computed, markRaw, nextTick, reactive, shallowReactive, watch, type Component } from 'vue'
import { findRoute, type Route } from '@/routes'
import { createHooks, type Hooks } from './hooks'
import { dismissAllOverlays, dismissOverlay, overlays, sayCodeIsMissing } from './overlays'
import { askToWait, endWaiting, toast, withPatience } from './toast'

/** Values arrive at the opened page as texts. They stay in memory: some are identity numbers. */
export type Query = Record<string, string>
type QueryValues = Record<string, string | number | boolean | null | undefined>

export interface OpenPage {
  id: number
  route: Route
  query: Query
  title: string
  component: Component
  hooks: Hooks
  isDrawn: boolean
}

/**
 * The pages that the user can go back through, lowest first. The three tab pages lie only at the bottom, and stay
 * alive (in `tabs`) while another tab is shown.
 */
const stack = shallowReactive<OpenPage[]>([])
const tabs = shallowReactive<OpenPage[]>([])

export const topPage = computed(() => stack[stack.length - 1])
export const showsTabs = computed(() => topPage.value?.route.tab !== undefined)
export const canGoBack = computed(() => stack.length > 1)
/** All that is alive, shown or covered. Always in the same order: a page that moves in the document loses its scroll. */
export const alivePages = computed(() => [...new Set([...tabs, ...stack])].sort((a, b) => a.id - b.id))

let lastId = 0
/** Counts the wishes to go somewhere: while a page's code is loading, a newer wish replaces the older one. */
let wish = 0
/** The wish that `open` is loading a page for. */
let opening: number | undefined
const isOpening = () => opening === wish

const textsOf = (values: QueryValues): Query => Object.fromEntries(
  Object.entries(values).filter(([, value]) => value != null).map(([key, value]) => [key, String(value)]))

/**
 * Loads what a route shows. Gives nothing when the route has no page, when its code can't be had, or when the user
 * has gone elsewhere meanwhile.
 */
async function prepared(path: string, query: QueryValues): Promise<OpenPage | undefined> {
  const mine = ++wish
  const route = findRoute(path)
  if (!route?.page) {
    toast('敬请期待')
    return undefined
  }
  try {
    const { default: component } = await withPatience(route.page(), () => mine === wish)
    if (mine !== wish) return undefined
    return reactive({
      id: ++lastId, route, query: textsOf(query), title: route.title, component: markRaw(component),
      hooks: markRaw(createHooks()), isDrawn: false,
    })
  } catch (error) {
    console.error(`page ${path} can't be loaded`, error)
    if (mine === wish) sayCodeIsMissing(error, '页面加载失败，请重试！')
    return undefined
  }
}

/**
 * Every way to go somewhere is the same: what covers the page goes, pages close or come, what was on top hides if it is
 * still alive, and what is on top now shows. A new page loads only after that hide, and shows when it is drawn
 * (`firstShow`).
 */
function change(step: () => void) {
  const before = topPage.value
  dismissAllOverlays()
  endWaiting()
  step()
  syncHistory()
  if (before && alivePages.value.includes(before)) before.hooks.fire('hide')
  const now = topPage.value
  if (!now?.isDrawn) return
  void nextTick(() => { // once the closed pages are gone
    if (now === topPage.value) now.hooks.fire('show')
  })
}

export function firstShow(page: OpenPage) {
  page.isDrawn = true
  if (page === topPage.value) page.hooks.fire('show')
}

/** Opens a page on top of the current one. */
export async function open(path: string, query: QueryValues = {}) {
  const coming = prepared(path, query)
  const mine = opening = wish
  syncHistory()
  const page = await coming
  if (opening === mine) opening = undefined
  if (page) change(() => stack.push(page))
  else syncHistory()
}

/** Opens a page in place of the current one. */
export async function redirect(path: string, query: QueryValues = {}) {
  const page = await prepared(path, query)
  if (page) change(() => stack.splice(-1, 1, page))
}

/** Closes every page, tabs too, and opens this one. */
export async function relaunch(path: string, query: QueryValues = {}) {
  const page = await prepared(path, query)
  if (!page) return
  change(() => {
    stack.splice(0, stack.length, page)
    tabs.splice(0, tabs.length, ...(page.route.tab === undefined ? [] : [page]))
  })
}

/** Shows a tab as the user left it, and closes all that lies on top of the tabs. */
export async function switchTab(path: string) {
  const open = tabs.find(tab => tab.route.path === path)
  if (open) wish++
  const page = open ?? await prepared(path, {})
  if (!page || page === topPage.value) return
  change(() => {
    if (!open) tabs.push(page)
    stack.splice(0, stack.length, page)
  })
}

/** Pages and dialogs that wait for the answer to what they have sent; one that has sent twice stands here twice. */
const waiting: unknown[] = []

/** Keeps what is on top from being left until the answer is there: if the sending fails, all that was typed is needed. */
export async function stayFor<T>(send: () => Promise<T>): Promise<T> {
  const held = [topPage.value, ...overlays]
  waiting.push(...held)
  try {
    return await send()
  } finally {
    for (const one of held) waiting.splice(waiting.indexOf(one), 1)
  }
}

/** Says so when one of these can't be left yet. */
function mustStay(...leaving: unknown[]) {
  const isWaiting = leaving.some(one => waiting.includes(one))
  if (isWaiting) askToWait()
  return isWaiting
}

/** Goes back by a page's own decision; the lowest page always stays. */
export function back(count = 1) {
  const closing = Math.min(count, stack.length - 1)
  if (closing > 0 && mustStay(...stack.slice(-closing))) return
  wish++
  if (closing > 0) change(() => stack.splice(-closing))
}

/** The user has gone back, by whatever way: out of a dialog first. */
export function userBack() {
  if (mustStay(overlays[overlays.length - 1] ?? topPage.value) || dismissOverlay()) return
  if (canGoBack.value) {
    topPage.value?.hooks.fire('userBack')
    back()
  } else if (isOpening()) {
    wish++
    endWaiting()
  }
}

/** Takes a step as soon as this page is on top, at once if it is; never if it closes before. */
export function whenOnTop(page: OpenPage | undefined, step: () => unknown) {
  if (topPage.value === page) step()
  else if (page && alivePages.value.includes(page)) watch(topPage, () => whenOnTop(page, step), { once: true })
}

/** Takes a step as soon as this page is closed, at once if it is. */
export function whenClosed(page: OpenPage | undefined, step: () => unknown) {
  if (page && alivePages.value.includes(page)) watch(alivePages, () => whenClosed(page, step), { once: true })
  else step()
}

/* ---- the browser's history: one entry a page and one a dialog, so that its back is our back ---- */

/** A page that is on its way over the lowest one has its entry already: back gives it up, and doesn't leave the app. */
const wanted = () => Math.max(stack.length, isOpening() ? 2 : 0) + overlays.length

const depthOf = (state: unknown) => (state as { depth?: number } | null)?.depth ?? 1
/** Where the browser is. Once a frame on a page has gone back, WebKit's `history.state` may stay that of a later entry. */
let depth = depthOf(history.state)
let moving = false

/** A frame's own entries may lie over those of its page, also after a reload. */
let mayBeFramed = true

/** The highest entry that steps back have left above, as long as nobody has tapped since. */
let above = 0
/** Of the history when the app last added to it: a frame has added more if it has changed. */
let ownLength = 0

function addEntry() {
  history.pushState({ depth: ++depth }, '')
  ownLength = history.length
  above = 0
}

/** Brings the history to as many entries as there are pages and dialogs. Moving takes the browser a moment: one at a time. */
function syncHistory() {
  if (moving) return
  if (depth > wanted()) {
    moving = true
    // no event tells of a step between a frame's entries, but one tells of every step back from a new entry
    mayBeFramed ||= !!document.querySelector('iframe')
    if (mayBeFramed) addEntry()
    history.go(wanted() - depth)
  } else {
    mayBeFramed = false
    const next = Math.min(wanted(), above)
    // where an entry was added without a tap, Chrome's back key skips all of them, and leaves the app
    moving = depth < next && history.length === ownLength
    if (moving) history.go(next - depth)
    else while (depth < wanted()) addEntry()
  }
}

export function followHistory() {
  addEventListener('popstate', ({ state }) => {
    const pressed = !moving
    moving = false
    if (pressed) above = Math.max(above, depth)
    depth = depthOf(state)
    if (pressed) for (let steps = wanted() - depth; steps > 0; steps--) userBack()
    setTimeout(syncHistory) // hurried presses first: two moves at once can end a request under way
  })
  addEventListener('click', () => { above = 0 }, true)
  watch(() => overlays.length, syncHistory)
}

/** What every arrow does: the same as the phone's key, also where that first leads back through a frame on the page. */
export const pressBack = () => history.back()
