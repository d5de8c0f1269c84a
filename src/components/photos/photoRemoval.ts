import type { Question } from '@/platform/dialog'

/** How a form's photo is deleted: what is asked before, and what is said after. */
export interface PhotoRemoval extends Question {
  /** A long press on the photo asks as well, and the phone buzzes with the question. */
  buzzes?: boolean
  done?: string
}

export const quietRemoval: PhotoRemoval = { text: '确定要删除这张图片吗？', confirm: '确定' }
export const proofRemoval: PhotoRemoval = { title: '确定要删除这张凭证吗？', confirm: '确定' }
export const buzzingRemoval: PhotoRemoval = { text: '要删除这张图片吗？', buzzes: true, done: '删除图片成功' }
