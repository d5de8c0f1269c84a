/** Reads codes where the browser can't. Loaded only then: it weighs a megabyte. */
import { BarcodeDetector, prepareZXingModule, purgeZXingModule } from 'barcode-detector/ponyfill'
import wasm from 'zxing-wasm/reader/zxing_reader.wasm?url'

const overrides = { locateFile: () => wasm } // else it comes from a stranger's server

/** Begins to fetch the decoder. A failure is forgotten, so that the next scan asks again. */
export function startDetector() {
  prepareZXingModule({ overrides, fireImmediately: true }).catch(purgeZXingModule)
  return BarcodeDetector
}
