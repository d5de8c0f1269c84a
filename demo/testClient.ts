import { beforeEach } from 'vitest'
import type { ListPage } from '../src/api/records'
import type { RoleTag } from '../src/api/session'
import { answer, worldNamed } from './app'
import { phoneOf } from './seed/users'

/** Asks like "PUT /family/7" and hears the answer, or its refusal as an error such as "400 {"message":…}". */
export type Ask = <T = unknown>(call: string, body?: unknown, header?: Record<string, string>) => Promise<T>

let world = 0
beforeEach(() => void world++)

/** The records of the running test: each has a fresh seed. Only under `@vitest-environment node` may a test send a cookie. */
export const ownWorld = () => worldNamed(String(world))
export const ownPlace = (prefix = '/qingchuan') => ownWorld().places.get(prefix)!

/** A request to the running test's world, with the answer as it comes. A `FormData` goes in parts, all else as JSON. */
export function send(call: string, body?: unknown, header: Record<string, string> = {}) {
  const [method, path] = call.split(' ') as [string, string]
  const headers = { ...header, Cookie: `world=${world}` }
  const sent = body instanceof FormData ? body : JSON.stringify(body)
  return answer(new Request(`http://demo${path}`, { method, headers, body: sent }))
}

/** Logs in as the user with this role. The paths of what is asked then lie under `/api{prefix}`. */
export async function login(role: RoleTag, prefix = '/qingchuan', edition = 2): Promise<Ask> {
  const phone = phoneOf(role, edition)
  const Token = await (await send('GET /api/public/token')).text()
  const askUnder = (root: string): Ask => async (call, body, header) => {
    const response = await send(call.replace(' ', ` /api${root}`), body, { ...header, Token })
    if (response.status !== 200) throw new Error(`${response.status} ${await response.text()}`)
    return response.json()
  }
  await askUnder('/public')('POST /msgcaptcha', { PhoneNumbers: phone })
  await askUnder('/public')('POST /phonelogin', { phoneNumber: phone, msgcaptcha: '123456' })
  return askUnder(prefix)
}

/** A list's rows, all on one page. */
export const allRows = async <Row>(ask: Ask, path: string, query = '') =>
  (await ask<ListPage<Row>>(`GET ${path}?PageSize=10000&${query}`)).data

/**
 * Body and header of a form with photos, as the app sends it: `ask(call, ...withPhotos(form, { pictureImagePath: 2 }))`.
 * Each photo holds the name of its part.
 */
export function withPhotos(form: object, counts: Record<string, number>): [FormData, Record<string, string>] {
  const parts = new FormData()
  for (const [name, value] of Object.entries(form)) {
    parts.append(name, Array.isArray(value) ? JSON.stringify(value) : String(value))
  }
  for (const [field, count] of Object.entries(counts)) {
    for (let i = 0; i < count; i++) {
      const name = count > 1 ? field + i : field
      parts.append(name, new File([name], 'photo.jpg', { type: 'image/jpeg' }))
    }
  }
  return [parts, {
    'formdata-arr': Object.entries(form).filter(([, value]) => Array.isArray(value)).map(([name]) => name).join(),
    'unifile-arr': Object.keys(counts).filter(field => counts[field]! > 1).join(),
  }]
}
