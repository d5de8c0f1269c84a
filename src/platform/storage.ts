import type {
  BuildingTaskRow, HouseRecord, Point, PopulationRecord, ReliefDwRecord, ReliefHsRecord, ReliefLdRecord, ReliefRkRecord,
} from '@/api/collection'
import type { CommunityConfig, CommunityRecord } from '@/api/community'
import type { RememberedAccount, UserRecord } from '@/api/session'
import type { FamilyMemberRecord } from '@/api/household'
import type { VisitLog } from '@/api/logs'
import type { OpinionRecord, SnapshotRecord } from '@/api/opinion'
import type {
  GeneralBranchRecord, GeneralBranchSummary, OrganisationMemberRow, PartyBranchRecord, ToDoCounts,
} from '@/api/organisation'
import type { Id } from '@/api/records'
import type { ExportRequestRecord, QrCodeRecord, RemovedPersonRecord, StoreRecord } from '@/api/registers'
import type { ChosenPerson, PartyTaskBody, TaskRecord, TaskResultRecord, VolunteerTaskBody } from '@/api/taskcenter'
import type { Option } from '@/units/options'

/**
 * Every value that the app keeps, in one table: its type, how long it lives, and whether it outlives a logout.
 *
 * phone: written to the phone, there again at the next start.
 * run:   in memory until the app ends. All that one page hands to another lives here, since such records hold names,
 *        phone and identity numbers.
 */
interface Key<T> {
  life: 'phone' | 'run'
  keptAtLogout: boolean
  /** Only carries the type. */
  type?: T
}

const phone = <T>(): Key<T> => ({ life: 'phone', keptAtLogout: false })
const phoneForGood = <T>(): Key<T> => ({ life: 'phone', keptAtLogout: true })
const run = <T>(): Key<T> => ({ life: 'run', keptAtLogout: false })

/** A record that belongs to one user: whoever reads it must be that user, see `store/own`. */
export interface Owned<T> {
  owner: UserRecord['id']
  value: T
}

const keys = {
  // who, where, and with which consent
  shequmessage: phoneForGood<CommunityRecord>(), // the current community
  shequconfig: phoneForGood<CommunityConfig>(),
  userList: phoneForGood<RememberedAccount[]>(),
  yinsiCommit: phoneForGood<boolean>(), // the last choice on agreement and privacy policy
  user: phone<UserRecord>(),
  token: phone<string>(),
  tokenServer: phone<string>(), // the server that issued `token`
  codeToken: phone<{ token: string; server: string; time: number }>(), // what an SMS code was asked for with, and when
  cmstoken: phone<string>(), // the street office's CMS token
  cmstokenServer: phone<string>(), // the server that issued `cmstoken`

  // true: the reason for asking this permission was shown already
  READ_EXTERNAL_STORAGE: phone<boolean>(),
  CAMERA: phone<boolean>(),
  CALL_PHONE: phone<boolean>(),

  // what the three tabs tell one another
  appHide: run<[home: boolean, second: boolean, workbench: boolean]>(), // back from the background, not refreshed yet
  mytodo: run<{ status: string; taskNumbers: Id[] }>(), // the open tasks that the claiming list is to show

  // open work, see `store/todo`; read by `getOwn`, like everything that is owned
  untodoNumber: run<Owned<ToDoCounts>>(),
  gridUndoNumber: run<Owned<number>>(),
  partyBranchUndoNumber: run<Owned<number>>(),

  // the organisation that the user logs in for
  partybranch: run<Owned<PartyBranchRecord>>(),
  generalpartybranch: run<Owned<GeneralBranchRecord>>(),
  generalbranchlist: run<Owned<GeneralBranchSummary[]>>(), // the committee's; empty when it leads its branches directly
  partydetail: run<OrganisationMemberRow>(), // the member who was tapped in its list

  memberContent: run<FamilyMemberRecord>(), // the person that the form changes
  abnormalMember: run<FamilyMemberRecord>(), // the same, of a flagged household
  pickerHead: run<readonly Option[]>(), // the relations to the household head that may be chosen

  taskContent: run<TaskRecord>(), // the task that was tapped in a list, see `domain/task/openTask`
  taskDraft: run<VolunteerTaskBody>(), // the new volunteer task that is previewed
  closeOut: run<{ task: TaskRecord; claimers: TaskResultRecord[]; form: PartyTaskBody }>(), // as its first step left it
  claimPerson: run<TaskResultRecord>(), // the claimer whose hand-in is shown
  completePerson: run<TaskResultRecord[]>(), // who completed the task that is being rated
  checkedPerson: run<TaskResultRecord[]>(), // those of them who get the scores

  // what a meeting hands to its pickers
  personal: run<ChosenPerson[]>(), // who is invited so far
  checkpeople: run<TaskResultRecord[]>(), // the invited, among whom the attendees are chosen
  confirmpersonal: run<ChosenPerson[]>(), // the attendees so far
  confirmDiscussion: run<ChosenPerson[]>(), // the attendees, among whom the executors are chosen
  executive: run<ChosenPerson[]>(), // the executors so far

  buildingPlaces: run<Owned<Point[]>>(), // where the collector's buildings stand, as last loaded
  // what a collector has opened: a building, a house, a person of it; a relief task of each kind
  building: run<BuildingTaskRow>(),
  room: run<HouseRecord>(),
  editInfo: run<PopulationRecord>(),
  listType1: run<ReliefLdRecord>(),
  listType2: run<ReliefHsRecord>(),
  listType3: run<ReliefDwRecord>(),
  listType4: run<ReliefRkRecord>(),

  opinionContent: run<OpinionRecord>(), // the opinion that was tapped in a list, see `domain/opinion/open`
  snapshotContent: run<SnapshotRecord>(), // the same of a snapshot

  exportcontent: run<ExportRequestRecord>(), // the grid member's request whose whole text is shown

  logsDetail: run<VisitLog>(), // the listed log that is opened
  // the row of a register that is opened
  store: run<StoreRecord>(),
  removedPerson: run<RemovedPersonRecord>(),
  QrCodePicture: run<string>(), // stands in when the code's own answer has no picture
  erweima: run<Partial<QrCodeRecord>>(), // the QR code that the form changes

  xuanchuanchannelId: run<Id>(), // the CMS channel of policy publicity ("xuanchuan")
}

type Keys = typeof keys
export type StorageKey = keyof Keys
export type Stored<K extends StorageKey> = NonNullable<Keys[K]['type']>

const PREFIX = 'civora.'
const memory = new Map<string, string>()

/** Some phones forbid it, others have no room left: gives nothing then. */
function onPhone<T>(use: (phone: Storage) => T): T | undefined {
  try {
    return use(localStorage)
  } catch {
    return undefined
  }
}

const readPhone = (key: StorageKey) => onPhone(phone => phone.getItem(PREFIX + key)) ?? undefined

/** False when the phone doesn't take the text; an outdated one doesn't come back at the next start either. */
function writePhone(key: StorageKey, text: string | undefined) {
  const isWritten = text !== undefined && !!onPhone(phone => {
    phone.setItem(PREFIX + key, text)
    return true
  })
  if (!isWritten) onPhone(phone => phone.removeItem(PREFIX + key))
  return isWritten
}

function parsed<K extends StorageKey>(text: string | undefined) {
  try {
    return text === undefined ? undefined : JSON.parse(text) as Stored<K>
  } catch {
    return undefined
  }
}

/**
 * A running app belongs to one session, while all tabs of a browser share the phone. So these keys are read from the
 * phone only at the start, and written together: no request goes out with half of another tab's session.
 */
const sessionKeys: StorageKey[] = ['shequmessage', 'token', 'tokenServer', 'user']

for (const key of sessionKeys) {
  const text = readPhone(key)
  if (text !== undefined) memory.set(key, text)
}

/** Who is logged in on the phone, and where. Tabs in which nobody is don't disturb one another. */
function loginOnPhone() {
  const user = parsed<'user'>(readPhone('user'))
  const community = parsed<'shequmessage'>(readPhone('shequmessage'))
  return user ? [user.id, readPhone('token'), community?.baseUrl, community?.prefix].join() : ''
}

let ownLogin = loginOnPhone()

/** Another tab has logged in or out. From then on this one leaves the phone alone. */
export const isOvertaken = () => loginOnPhone() !== ownLogin

/** Keeps a text, or with none removes it; true when it is on the phone. */
function keep(key: StorageKey, text: string | undefined) {
  if (text === undefined) memory.delete(key)
  else memory.set(key, text)
  if (keys[key].life === 'run' || isOvertaken()) return false

  if (sessionKeys.includes(key)) {
    const written = sessionKeys.filter(one => writePhone(one, memory.get(one)))
    ownLogin = loginOnPhone()
    return written.includes(key)
  }
  const isWritten = writePhone(key, text)
  if (isWritten) memory.delete(key) // all tabs share it
  return isWritten
}

/** Values go in and out as copies: whoever reads one may change it freely. */
export const storage = {
  get: <K extends StorageKey>(key: K): Stored<K> | undefined =>
    parsed<K>(memory.get(key) ?? (sessionKeys.includes(key) ? undefined : readPhone(key))),

  /** Tells whether the value will be there at the next start. What the phone doesn't take lives as long as the app runs. */
  set: <K extends StorageKey>(key: K, value: Stored<K>) => keep(key, JSON.stringify(value)),

  remove: (key: StorageKey) => void keep(key, undefined),

  /** Everything, remembered accounts and consent included: the server has ended the session. */
  clear() {
    for (const key of Object.keys(keys) as StorageKey[]) storage.remove(key)
  },

  /** All that belongs to the account that is being left. */
  clearAccount() {
    for (const key of Object.keys(keys) as StorageKey[]) if (!keys[key].keptAtLogout) storage.remove(key)
  },
}
