import { store } from '@/store'
import { keepFile } from './files'
import { shrink } from './jpeg'
import { beginWaiting, hideLoading, showLoading, toast } from './toast'

export type PhotoSource = 'camera' | 'album'

interface Choice {
  /** So many photos there may be, with those that the form holds by now. */
  max: number
  held?: number
  /** The phone offers both unless said. */
  from?: PhotoSource
}

/** To be asked before photos are taken or chosen. */
export const mayUsePhotos = async () =>
  await store.requestPermissions('READ_EXTERNAL_STORAGE') === 1 && await store.requestPermissions('CAMERA') === 1

/**
 * Opens the phone's album or its own camera app, which WebKit allows only to a tap that has waited for nothing. Gives the
 * paths of the photos; none when the user thinks better of it (before Chrome 113 and iOS 16.4, no answer at all then).
 */
export async function pickPhotos({ max, held = 0, from }: Choice): Promise<string[]> {
  const room = max - held
  const chosen = await pickImages(room > 1, from)
  if (chosen.length > room) toast(`最多上传 ${max} 张图片`)
  return shrunk(chosen.slice(0, room))
}

function pickImages(multiple: boolean, from: Choice['from']) {
  const input = document.createElement('input')
  Object.assign(input, { type: 'file', multiple, hidden: true })
  // with images alone, newer Androids open an album that has no camera in it
  input.accept = from ? 'image/*' : 'image/*,android/with-camera'
  if (from === 'camera') input.capture = 'environment'
  document.body.append(input) // some browsers forget an input that lies nowhere
  return new Promise<File[]>(resolve => {
    input.onchange = () => resolve([...input.files!])
    input.oncancel = () => resolve([])
    input.click()
  }).finally(() => input.remove())
}

/** One after the other: a single photo can fill a cheap phone's memory. */
async function shrunk(photos: File[]) {
  const paths: string[] = []
  const isWaiting = beginWaiting()
  if (photos.length) showLoading('正在处理图片')
  for (const photo of photos) {
    try {
      paths.push(keepFile(await shrink(photo)))
    } catch {
      if (isWaiting()) toast('这张图片打不开，请换一张或直接拍照', 2500) // HEIC, on most phones but Apple's
    }
  }
  if (photos.length && isWaiting()) hideLoading()
  return paths
}
