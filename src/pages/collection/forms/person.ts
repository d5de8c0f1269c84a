/*
 * Defines the field lists of the two person forms, verification and relief. Fields that both ask
 * for stand once as constants: relief takes them as they are, while verification spreads some into
 * copies with looser or stricter rules. The order in each list is the order of the rows, and a
 * heading starts a new card.
 */
import type { PersonDetails, ReliefPerson } from '@/api/collection'
import { byText, textOf } from '@/units/options'
import { address, chosen, long, optional, typed, type Field, type Fields } from './fields'

/**
 * Used twice: as the option that the document kind is narrowed to, and as the name that the number
 * check compares with. Both rely on the code table spelling it exactly so.
 */
const ID_CARD = '居民身份证'

export const residenceKinds = [{ text: '自住', value: '0' }, { text: '租住', value: '1' }]

/** What verification and relief both ask for. */
type SharedField = Field<Omit<PersonDetails, 'sjhm' | 'jg'>>

const name: SharedField = typed('xm', '真实姓名', { refusal: '请输入姓名', heading: '基本信息' })
const documentKind: SharedField = chosen('zjlx', '证件类型', { table: '证件类型', only: ID_CARD })
const documentNumber: SharedField = typed('gmsfhm', '证件号码', { kind: 'idCard' })
const sex: SharedField = chosen('xb', '性别', { options: byText(['男', '女']) })
const birthday: SharedField = chosen('csrq', '出生日期', { kind: 'date' })
const nationality: SharedField = typed('gj', '国籍')
const ethnicGroup: SharedField = chosen('mz', '民族', { table: '名族' })
const education: SharedField = chosen('whcd', '文化程度', { table: '文化程度' })
const residentKind: SharedField = chosen('rklx', '人口类型', { table: '人口类型' })
/**
 * These options are given here and need no code table, so the choice opens even when the tables
 * couldn't be loaded.
 */
const residenceKind: SharedField = chosen('jzlx', '居住类型', { options: residenceKinds })

/**
 * Overrides go into spread copies, because the shared constants also serve the relief form and
 * must not be changed in place.
 */
export const personFields: Fields<PersonDetails> = [
  name,
  typed('sjhm', '手机号码', {
    ...optional, kind: 'digits', malformed: { text: '请输入正确的手机号', fails: ({ sjhm }) => !/^1[3-9]\d{9}$/.test(sjhm) },
  }),
  { ...documentKind, asText: true },
  {
    ...documentNumber,
    malformed: {
      text: '请输入正确的身份证号码',
      // `zjlx` holds a code, so its name is looked up before the number is judged; other documents
      // pass unchecked. Only the shape counts: 15 digits, or 17 digits and a final digit or X in
      // either case, so "99010219900307001x" passes.
      fails: ({ zjlx, gmsfhm }, tables) => textOf(tables.证件类型 ?? [], zjlx) === ID_CARD && !/^(\d{15}|\d{17}[\dX])$/i.test(gmsfhm),
    },
  },
  sex,
  birthday,
  { ...nationality, ...optional, readonly: true },
  chosen('jg', '籍贯', { ...optional, table: '籍贯' }),
  { ...ethnicGroup, ...optional },
  { ...education, ...optional },
  { ...residentKind, asText: true },
  { ...residenceKind, asText: true },
]

export const reliefPersonFields: Fields<ReliefPerson> = [
  name, documentKind, documentNumber, sex, birthday, nationality, ethnicGroup, education, residentKind, residenceKind,
  typed('hjdz', '户籍地址', long),
  typed('zjdz', '证件地址', address),
  typed('xzdz', '现住地址', { ...address, refusal: '请输入现居住地' }),
  chosen('jj_reason', '救济结果', { table: '救济状态', heading: '救济结果' }),
  typed('move_reason', '不住在这里原因', { kind: 'area' }),
  typed('change_hs_id', '更换户室地址', address),
]
