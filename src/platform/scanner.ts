import type { BarcodeDetector } from 'barcode-detector/ponyfill'
import { store } from '@/store'
import { lateCode, overlay } from './overlays'
import { toast } from './toast'

/** Gives the text of a code in a picture, if it sees one. */
export type ReadCode = (picture: HTMLVideoElement | Blob) => Promise<string | undefined>

/** Reads a code with the camera, or from a picture. Gives nothing when the user goes back. */
export async function scanCode({ kinds }: { kinds: 'qr' | 'all' }): Promise<string | undefined> {
  if (await store.requestPermissions('CAMERA') !== 1) return undefined
  const code = await lateCode(
    () => Promise.all([import('@/components/dialogs/CodeScanner.vue'), findDetector()]), '扫码失败，请重试！', 1000)
  if (!code) return undefined
  const [{ default: CodeScanner }, Detector] = code
  if (!Detector) {
    toast('浏览器版本过低，无法扫码，请升级后再试', 3000)
    return undefined
  }
  const detector = new Detector(kinds === 'qr' ? { formats: ['qr_code'] } : undefined)
  const read: ReadCode = async picture => (await detector.detect(picture)).find(code => code.rawValue)?.rawValue
  return overlay<string>(CodeScanner, { read })
}

/** The browser's own where it really reads codes: some phones have it in name only. */
async function findDetector(): Promise<typeof BarcodeDetector | undefined> {
  const own = (globalThis as { BarcodeDetector?: typeof BarcodeDetector }).BarcodeDetector
  if ((await own?.getSupportedFormats())?.includes('qr_code')) return own!
  return await mayRunDecoder() ? (await import('./detector')).startDetector() : undefined
}

/** Before Chrome 97 and iOS 16, only a security policy that allows `eval` allows WebAssembly. Ours doesn't. */
async function mayRunDecoder() {
  const emptyModule = Uint8Array.of(0, 0x61, 0x73, 0x6d, 1, 0, 0, 0)
  try {
    await WebAssembly.instantiate(emptyModule)
    return true
  } catch {
    return false
  }
}
