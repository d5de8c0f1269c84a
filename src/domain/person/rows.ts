import type { FamilyMemberRecord } from '@/api/household'
import type { RoleTag } from '@/api/session'
import type { Line } from '@/components/lines'
import { myTimeToLocal } from '@/units/date'
import type { Edition } from '@/units/edition'
import type { Option } from '@/units/options'
import {
  DomicileStatus, EducationLevel, Gender, LiveType, MaritalStatus, PoliticalStatus, RemovedDomicileStatus,
  RemovedResidentialType, ResidentialStatus, ResidentialType, TemperatureDetection, codeText,
} from './codes'

// What is shown of a person, and to whom.

type Member = FamilyMemberRecord

/** The word for code 0. */
export const unsetIn = (edition: Edition) => edition === 'v2' ? '无' : '空'

interface Viewer {
  role?: RoleTag
  edition: Edition
  /** The housing estate, as far as the list has told it. */
  community?: string
}

interface Row {
  label: string
  value: (member: Member, viewer: Viewer) => unknown
  /** Not told to party members. */
  isInternal?: boolean
  isPhone?: boolean
  isShown?: (member: Member, viewer: Viewer) => boolean
}

/** Stands where nothing is known. */
const NOTHING = '无'

const noted = (label: string, what: keyof Member | Row['value'], more?: Partial<Row>): Row => ({
  label,
  value: (member, viewer) => (typeof what === 'function' ? what(member, viewer) : member[what]) || NOTHING,
  ...more,
})

/** A row that has a word of its own for what is not known. */
const coded = (label: string, table: readonly Option<number>[], key: keyof Member, more?: Partial<Row>): Row =>
  ({ label, value: (member, { edition }) => codeText(table, member[key], unsetIn(edition)), ...more })

const internal = { isInternal: true }
const movedAway = { isShown: ({ residentialType }: Member) => residentialType === 10 }
const movedHere = { isShown: ({ residentialType }: Member) => residentialType === 11 }

const idNumber = noted('身份证号', 'idNumber', {
  isInternal: true,
  isShown: ({ idNumber }, { role }) => role !== 'GridMember' || !!idNumber, // empty without access
})
const age = noted('年龄', 'age')
const gender = noted('性别', ({ gender }) => codeText(Gender, gender), internal)
const national = noted('民族', 'national')
const tel = noted('联系电话', 'tel', { isPhone: true })
const education = coded('文化程度', EducationLevel, 'educationLevel')
const politics = coded('政治面貌', PoliticalStatus, 'politicalStatus', internal)
const work = [noted('工作单位', 'workUnits', internal), noted('职务', 'position', internal)]
const moves = [
  noted('居住时间', ({ liveDate }) => liveDate?.slice(0, 10), movedHere),
  noted('流动地区', 'flowRegion', movedAway),
]
const comment = noted('备注', 'comment')
const birthday: Row['value'] = ({ birthday }) => birthday?.slice(0, 10)

const usual = [
  idNumber,
  age,
  noted('生日', birthday),
  national,
  noted('当前生活所在地址', 'address'),
  noted('居住类型', ({ residentialType }) => codeText(ResidentialType, residentialType)),
  tel,
  noted('户籍所在地', 'placeOfDomicile', internal),
  coded('户籍状态', DomicileStatus, 'placeOfDomicileStatus', internal),
  education,
  coded('婚姻状况', MaritalStatus, 'maritalStatus', internal),
  politics,
  ...work,
  ...moves,
  comment,
]

const rows: Record<Edition, Row[]> = {
  v1: usual,
  v2: [
    idNumber,
    age,
    gender,
    noted('生日年月', birthday),
    national,
    noted('所在居民小区', (_, { community }) => community, internal),
    noted('居住地址', 'address'),
    noted('居住类型', ({ newLiveType }) => codeText(LiveType, newLiveType, '无')),
    tel,
    noted('户籍地址', 'placeOfDomicile', internal),
    education,
    politics,
    ...work,
    noted('流动地区', ({ province, city, flowRegion }) => [province, city, flowRegion].join(''), movedAway),
    noted('居住状态', ({ residentialType }) => codeText(ResidentialStatus, residentialType)),
    comment,
    noted('更新时间', ({ lastUpdateTime }) => myTimeToLocal(lastUpdateTime)),
  ],
  v3: usual,
  v4: [...usual, coded('中高地区返回', TemperatureDetection, 'temperatureDetection')],
}

/** The register of removed persons has one word for all codes that it doesn't know. */
const listed = (label: string, table: readonly Option<number>[], key: keyof Member): Row =>
  ({ label, value: member => codeText(table, member[key], '') || '暂无' })

const removed = [
  noted('姓名', 'name'),
  noted('身份证号', 'idNumber', { isShown: ({ idNumber }) => idNumber !== undefined }),
  gender,
  age,
  noted('生日', birthday),
  national,
  noted('当前生活所在地址', 'address'),
  listed('居住类型', RemovedResidentialType, 'residentialType'),
  tel,
  noted('户籍所在地', 'placeOfDomicile'),
  listed('户籍状态', RemovedDomicileStatus, 'placeOfDomicileStatus'),
  listed('文化程度', EducationLevel, 'educationLevel'),
  listed('婚姻状况', MaritalStatus, 'maritalStatus'),
  listed('政治面貌', PoliticalStatus, 'politicalStatus'),
  ...work,
  ...moves,
  comment,
]

const filled = (table: Row[], member: Member, viewer: Viewer): Line[] => table
  .filter(({ isInternal, isShown }) => !(isInternal && viewer.role === 'PartyMember') && isShown?.(member, viewer) !== false)
  .map(({ label, value: read, isPhone }) => {
    const value = String(read(member, viewer))
    return { label, value, isPhone: isPhone && value !== NOTHING }
  })

/** What this user may know of a person, in the order of the edition. */
export const rowsOf = (member: Member, viewer: Viewer) => filled(rows[viewer.edition], member, viewer)

/** Of a person who was removed; the identity number has a row only where the record has one, be it empty. */
export const removedRowsOf = (person: Member, edition: Edition) => filled(removed, person, { edition })
