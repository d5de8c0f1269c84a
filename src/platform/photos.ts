import { store } from '@/store'
import { keepFile } from './files'
import { hideLoading, showLoading, toast } from './toast'

const LONGEST_SIDE = 1600
const QUALITY = 0.82

interface Choice {
  max: number
  /** The phone offers both unless said. */
  from?: 'camera' | 'album'
}

/** Lets the user take or choose photos. Gives their paths; none when the user thinks better of it. */
export async function choosePhotos({ max, from }: Choice): Promise<string[]> {
  if (await store.requestPermissions('READ_EXTERNAL_STORAGE') !== 1) return []
  if (await store.requestPermissions('CAMERA') !== 1) return []
  const chosen = await pickImages(max > 1, from)
  if (chosen.length > max) toast(`最多选择${max}张照片`)
  return shrunk(chosen.slice(0, max))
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
  if (photos.length) showLoading('正在处理照片')
  for (const photo of photos) {
    try {
      paths.push(keepFile(await shrink(photo)))
    } catch {
      toast('照片无法读取，请换用JPG或PNG格式', 2500) // HEIC, on most phones but Apple's
    }
  }
  if (photos.length) hideLoading()
  return paths
}

/** A JPEG that any server and browser can show, without the place and the device that cameras write into theirs. */
async function shrink(photo: File): Promise<File> {
  const image = new Image()
  image.src = URL.createObjectURL(photo)
  try {
    await image.decode()
    const scale = Math.min(1, LONGEST_SIDE / Math.max(image.naturalWidth, image.naturalHeight))
    const canvas = document.createElement('canvas')
    canvas.width = Math.round(image.naturalWidth * scale)
    canvas.height = Math.round(image.naturalHeight * scale)
    const brush = canvas.getContext('2d')!
    brush.fillStyle = '#fff' // JPEG knows no transparency
    brush.fillRect(0, 0, canvas.width, canvas.height)
    brush.drawImage(image, 0, 0, canvas.width, canvas.height)
    const jpeg = await new Promise<Blob | null>(resolve => canvas.toBlob(resolve, 'image/jpeg', QUALITY))
    if (!jpeg) throw new Error('no room for the photo')
    return new File([jpeg], photo.name.replace(/(\.\w+)?$/, '.jpg'), { type: 'image/jpeg' })
  } finally {
    URL.revokeObjectURL(image.src)
  }
}
