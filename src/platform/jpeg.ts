/** Of every photo that is kept, in pixels. */
export const LONGEST_SIDE = 1600
const QUALITY = 0.82

/**
 * A JPEG that any server and browser can show, without the place and the device that cameras write into theirs.
 *
 * @param turns see `jpegOf`
 */
export async function shrink(photo: Blob, turns = 0): Promise<File> {
  const image = new Image()
  image.src = URL.createObjectURL(photo)
  try {
    await image.decode()
    return await jpegOf(image, image.naturalWidth, image.naturalHeight, turns, photo instanceof File ? photo.name : undefined)
  } finally {
    URL.revokeObjectURL(image.src)
  }
}

/**
 * What a picture of this size shows right now, no larger than photos are kept.
 *
 * @param turns quarters by which it is turned to the left
 */
export async function jpegOf(
  picture: CanvasImageSource, width: number, height: number, turns = 0, name = `photo-${Date.now()}`,
) {
  const scale = Math.min(1, LONGEST_SIDE / Math.max(width, height))
  const drawnWidth = Math.round(width * scale)
  const drawnHeight = Math.round(height * scale)
  const canvas = document.createElement('canvas')
  canvas.width = turns % 2 ? drawnHeight : drawnWidth
  canvas.height = turns % 2 ? drawnWidth : drawnHeight
  const brush = canvas.getContext('2d')!
  brush.fillStyle = '#fff' // JPEG knows no transparency
  brush.fillRect(0, 0, canvas.width, canvas.height)
  brush.translate(canvas.width / 2, canvas.height / 2)
  brush.rotate(-turns * Math.PI / 2)
  brush.drawImage(picture, -drawnWidth / 2, -drawnHeight / 2, drawnWidth, drawnHeight)
  const jpeg = await new Promise<Blob | null>(resolve => canvas.toBlob(resolve, 'image/jpeg', QUALITY))
  if (!jpeg) throw new Error('no room for the photo')
  return new File([jpeg], name.replace(/(\.\w+)?$/, '.jpg'), { type: 'image/jpeg' })
}
