import { emit } from '@/platform/events'
import { overlay } from '@/platform/overlays'
import { back, topPage } from '@/platform/pages'
import SuccessDialog from './SuccessDialog.vue'

/**
 * How `useSubmit` ends a flow of several pages: the list is renewed, and however the success dialog is left, it leads
 * there, never back into what is finished.
 */
export const endInList = (title: string, pages: number) => ({
  changed: () => emit('refresh-glyrw'),
  async leave() {
    const last = topPage.value
    await overlay(SuccessDialog, { title })
    if (topPage.value === last) back(pages)
  },
})
