import type { FormRow } from '@/composables/useForm'

export interface OpinionAnswer {
  hasOpinion: 'true' | 'false'
}

/** Whether the visited person has asked for something. */
export const opinionRow: FormRow<OpinionAnswer> = {
  key: 'hasOpinion', label: '民意诉求', kind: 'radio', alwaysOne: true,
  options: [{ text: '无', value: 'false' }, { text: '有', value: 'true' }],
}
