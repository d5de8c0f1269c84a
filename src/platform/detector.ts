/** Reads codes where the browser can't. Loaded only then: it weighs a megabyte. */
import { BarcodeDetector, prepareZXingModule, purgeZXingModule } from 'barcode-detector/ponyfill'
import wasm from 'zxing-wasm/reader/zxing_reader.wasm?url'

const overrides = { locateFile: () => wasm } // else it comes from a stranger's server

/** Fetches the decoder, once. A failure is forgotten, so that the next look asks again. */
const fetchDecoder = () => prepareZXingModule({ overrides, fireImmediately: true }).catch((failure: unknown) => {
  purgeZXingModule()
  prepareZXingModule({ overrides }) // they were forgotten with it
  throw failure
})

class Detector extends BarcodeDetector {
  override async detect(picture: Parameters<BarcodeDetector['detect']>[0]) {
    await fetchDecoder()
    return super.detect(picture)
  }
}

/** Begins to fetch the decoder. */
export function startDetector() {
  fetchDecoder().catch(() => {}) // the first look tells
  return Detector
}
