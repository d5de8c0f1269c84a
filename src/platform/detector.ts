/** Reads codes where the browser can't. Loaded only then: it weighs a megabyte. */
import { BarcodeDetector, prepareZXingModule } from 'barcode-detector/ponyfill'
import wasm from 'zxing-wasm/reader/zxing_reader.wasm?url'

prepareZXingModule({ overrides: { locateFile: () => wasm } }) // else it comes from a stranger's server

export { BarcodeDetector }
