import { updateKey } from '@/settings'
import { http, type OnProgress } from './http'
import { nativePlugin } from './native'

/** Replaces the app in its native shell by a newer build and starts it anew. Rejects a build that isn't signed by us. */
export async function installBuild(url: string, signature: string, onProgress: OnProgress) {
  if (!updateKey || !signature) throw new Error('a build without a signature')
  const { statusCode, data: build } = await http.download(url, {}, onProgress)
  if (statusCode !== 200) throw new Error(`no build: ${statusCode}`)
  if (!await isSigned(build, signature)) throw new Error('a build with a wrong signature')
  const runtime = nativePlugin('runtime')
  if (!runtime) throw new Error('nothing here can install a build')
  await runtime.install(build)
  runtime.restart()
}

const bytesOf = (base64: string) => Uint8Array.from(atob(base64), char => char.charCodeAt(0))

async function isSigned(build: Blob, signature: string) {
  const method = { name: 'ECDSA', namedCurve: 'P-256', hash: 'SHA-256' }
  const key = await crypto.subtle.importKey('spki', bytesOf(updateKey), method, false, ['verify'])
  return crypto.subtle.verify(method, key, bytesOf(signature), await build.arrayBuffer())
}
