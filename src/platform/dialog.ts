import AskDialog from '@/components/dialogs/AskDialog.vue'
import { overlay } from './overlays'

export interface Question {
  title?: string
  text?: string
  confirm?: string
  /** An empty text leaves only one button. */
  cancel?: string
  /** The confirmed step can't be undone: its button says so by its colour. */
  isBad?: boolean
  closeMark?: boolean
}

/** True only when the user confirmed: leaving a question any other way is a no. */
export const ask = async (question: Question) => await overlay<boolean>(AskDialog, question) === true
