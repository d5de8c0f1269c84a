import { randomUUID } from 'node:crypto'
import { refuse } from './frame'

/** A picture that came with a form. */
export interface Upload {
  /** An `<img>` sends no token: only that nobody can guess the name keeps the picture private. */
  name: string
  type: string
  bytes: ArrayBuffer
}

const PREFIX = 'upload-'

/** No SVG: it could bring a script along, which would run under this server's address. */
const endings = new Map([['image/jpeg', 'jpg'], ['image/png', 'png'], ['image/webp', 'webp'], ['image/gif', 'gif']])

export const newUpload = (ending: string, type: string, bytes: ArrayBuffer): Upload =>
  ({ name: `${PREFIX}${randomUUID()}.${ending}`, type, bytes })

export async function uploadOf(file: File): Promise<Upload> {
  const ending = endings.get(file.type)
  if (!ending || !file.size) throw refuse('只能上传图片!')
  return newUpload(ending, file.type, await file.arrayBuffer())
}

/** What records hold. The app takes the name from behind the fourth "/". */
export const pathOf = ({ name }: Upload) => `/files/civora/photos/${name}`

export const isUploadName = (name: string) => name.startsWith(PREFIX)
