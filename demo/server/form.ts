import type { HonoRequest } from 'hono'
import { refuse } from './frame'
import { pathOf, uploadOf, type Upload } from './uploads'

/** A form as it was sent, not yet checked. Its photo fields hold the paths that the uploads will have. */
interface Form {
  record: unknown
  uploads: Upload[]
}

/** The same record, whether it came as JSON or, with photos, in parts. */
export async function formOf(request: HonoRequest): Promise<Form> {
  if (request.header('content-type')?.startsWith('multipart/form-data')) return formOfParts(request)
  return { record: parsed(await request.text()), uploads: [] }
}

async function formOfParts(request: HonoRequest): Promise<Form> {
  const namedIn = (header: string) => request.header(header)?.split(',').map(field => field.trim()) ?? []
  const [jsonFields, severalFiles] = [namedIn('formdata-arr'), namedIn('unifile-arr')]
  const parts = await request.formData().catch(() => { throw unreadable() })

  const values = new Map<string, unknown>()
  const paths = new Map<string, string[]>()
  const uploads: Upload[] = []
  for (const [name, part] of parts) {
    if (typeof part === 'string') {
      values.set(name, jsonFields.includes(name) ? parsed(part) : part)
      continue
    }
    // several files of one field come as field0, field1, …
    const stem = name.replace(/\d+$/, '')
    const field = severalFiles.includes(stem) ? stem : name
    const upload = await uploadOf(part)
    uploads.push(upload)
    paths.set(field, [...paths.get(field) ?? [], pathOf(upload)])
  }
  return { record: Object.fromEntries([...values, ...paths]), uploads }
}

const unreadable = () => refuse('请求内容无法读取!')

function parsed(json: string): unknown {
  try {
    return JSON.parse(json)
  } catch {
    throw unreadable()
  }
}
