import { jpegOf, LONGEST_SIDE, shrink } from './jpeg'

/** How long a still may take, in ms. */
const MOMENT = 1500
/** A camera whose smallest stills are wider takes none: decoding one could cost the page its life. */
const WIDEST_STILL = 2 * LONGEST_SIDE

let opened: MediaStream | undefined
/** Quarters by which the phone is held further to the left than its screen shows: that may be locked upright. */
let turns = 0

/** The camera on the phone's back, with a picture of about this width. */
export async function openCamera(width: number): Promise<MediaStream> {
  if (!navigator.mediaDevices) throw new DOMException('a page without https has no camera', 'NotFoundError')
  opened = await navigator.mediaDevices.getUserMedia({ video: { facingMode: 'environment', width: { ideal: width } } })
  addEventListener('devicemotion', noteTurns)
  return opened
}

/** Listens until the camera is closed. iPhones tell nothing unasked. */
function noteTurns({ accelerationIncludingGravity: up }: DeviceMotionEvent) {
  if (!opened?.active) return removeEventListener('devicemotion', noteTurns)
  const [x, y, z] = [up?.x ?? 0, up?.y ?? 0, up?.z ?? 0]
  const isFlat = 2 * Math.hypot(x, y) <= Math.abs(z)
  turns = isFlat ? 0 : Math.round(Math.atan2(x, y) / (Math.PI / 2) - screen.orientation.angle / 90)
}

/** False when there is none, or the user is known to have refused it. Asks the user nothing. */
export async function mayOpenCamera() {
  const [devices, permission] = await Promise.all([
    navigator.mediaDevices?.enumerateDevices().catch(() => []),
    navigator.permissions?.query({ name: 'camera' }).catch(() => undefined), // not every browser tells
  ])
  return !!devices?.some(({ kind }) => kind === 'videoinput') && permission?.state !== 'denied'
}

/** A photo of what a live picture shows: the camera's still, which is sharper, else the frame on the screen. */
export async function takePhoto(screen: HTMLVideoElement): Promise<File> {
  const [track] = (screen.srcObject as MediaStream).getVideoTracks()
  const held = turns
  // the frame first: by the time that a still has failed, the phone points elsewhere
  const frame = await jpegOf(screen, screen.videoWidth, screen.videoHeight, held)
  const tooLate = new Promise<undefined>(resolve => setTimeout(resolve, MOMENT))
  try {
    const still = await Promise.race([stillOf(track!), tooLate])
    return still ? await shrink(still, held) : frame
  } catch {
    return frame
  }
}

async function stillOf(track: MediaStreamTrack) {
  if (typeof ImageCapture === 'undefined') return undefined
  const camera = new ImageCapture(track)
  const { min = 0, max = LONGEST_SIDE } = (await camera.getPhotoCapabilities()).imageWidth ?? {}
  if (min > WIDEST_STILL) return undefined
  return camera.takePhoto({ imageWidth: Math.max(min, Math.min(LONGEST_SIDE, max)) })
}
