import type { Gender } from '@/api/household'
import type { AppealType } from '@/api/logs'
import type { Id } from '@/api/records'

/** Whom an opinion is filed for, as far as it is known. */
export interface Person {
  name?: string | null
  tel?: string | number | null
  address?: string | null
  gender?: number | null
  residentsId?: Id
}

/** An opinion in the making. Each kind of form shows and sends its share of it. */
export interface Draft {
  residentsId: Id
  partiesName: string
  partiesTel: string
  partiesAddress: string
  gender?: Gender
  appAppealType: AppealType
  isAnonymous: 0 | 1
  /** Empty unless it is ticked. */
  remark: string
  text: string
  pictureImagePath: string[]
  /** When it was first sent; a repeated attempt is the same occurrence. */
  occurrenceTime: string
}

export const newDraft = ({ name, tel, address, gender, residentsId }: Person): Draft => ({
  residentsId: residentsId ?? '',
  partiesName: name ?? '',
  partiesTel: String(tel ?? ''), // some servers write it as a number
  partiesAddress: address ?? '',
  gender: (gender ?? undefined) as Gender | undefined,
  appAppealType: '1',
  isAnonymous: 0,
  remark: '',
  text: '',
  pictureImagePath: [],
  occurrenceTime: '',
})

export const contentOf = ({ remark, text }: Draft) => [remark, text].filter(Boolean).join('，')
