import type { UserRecord } from '@/api/session'
import { storage, type Owned, type StorageKey, type Stored } from '@/platform/storage'
import { isSameCode } from '@/units/options'

export type OwnKey = { [Key in StorageKey]: Stored<Key> extends Owned<unknown> ? Key : never }[StorageKey]
export type Own<Key extends OwnKey> = Stored<Key> extends Owned<infer Value> ? Value : never

export const isLoggedIn = (id: UserRecord['id']) => isSameCode(id, storage.get('user')?.id)

/** Of the user who is logged in. */
export const roleTag = () => storage.get('user')?.role.tag

/** A record of the user who is logged in; that of anybody else counts as none. */
export function getOwn<Key extends OwnKey>(key: Key): Own<Key> | undefined {
  const record = storage.get(key) as Owned<Own<Key>> | undefined
  return record && isLoggedIn(record.owner) ? record.value : undefined
}

/** Keeps a record for the user it was asked for; an answer that comes after that user has left is dropped. */
export function setOwn<Key extends OwnKey>(key: Key, owner: UserRecord['id'], value: Own<Key>) {
  if (isLoggedIn(owner)) storage.set(key, { owner, value } as Stored<Key>)
}
