/*
 * Defines the labels with their forms, and hands some of them out to residents. `seedHeldLabels`
 * throws the dice for who gets one, `labelsFor` narrows the labels by gender and age, and
 * `heldLabel` fills in the form of the one picked, control by control, through `filledIn`. All of
 * them draw from the dice of the caller, so another label or control also changes what is drawn
 * afterwards.
 */
import type { FormControl, FormOption, Gender, InputType, Meta, MetaGroup } from '../../src/api/household'
import { ageOf } from '../records/idNumber'
import type { HeldLabel, Resident } from '../records/people'
import { daysAgo } from '../server/time'
import type { Dice } from './dice'

/** A label, its form, and whom the seed gives it to: nobody, if there are no ages. */
export interface Label extends Meta {
  /**
   * The id of one of the `labelGroups`.
   */
  groupId: number
  form: FormControl[]
  /**
   * Both ends fit: [25, 90] takes people of 25 and of 90.
   */
  ages?: [from: number, to: number]
  /**
   * If it is missing, the label fits every gender.
   */
  gender?: Gender
}

/**
 * `more` is spread last, so it can overrule the default that a control is optional.
 */
const field = (inputType: InputType, columnName: string, displayName: string, more?: Partial<FormControl>): FormControl =>
  ({ columnName, displayName, inputType, isRequired: false, ...more })

/** Choices; the one at `selected` is ticked from the start. */
const choices = (texts: string[], selected = -1) =>
  ({ listItems: texts.map((text, i): FormOption => ({ id: i + 1, value: String(i + 1), text, selected: i === selected })) })

/**
 * Lets a form say `{ isRequired, ... }` in shorthand.
 */
const isRequired = true

export const labelGroups: MetaGroup[] = [
  { id: 1, name: '民生保障' },
  { id: 2, name: '关爱服务' },
  { id: 3, name: '群众力量' },
]

export const labels: Label[] = [
  {
    id: 11, groupId: 1, name: '低保户', ages: [25, 90],
    form: [
      field('Radio', 'level', '保障类别', { isRequired, ...choices(['全额保障', '差额保障']) }),
      field('Date', 'since', '享受起始日期', { isRequired, helpText: '请选择批准日期' }),
    ],
  },
  {
    id: 12, groupId: 1, name: '残疾人', ages: [5, 95],
    form: [
      field('SelectOne', 'grade', '残疾等级', { isRequired, ...choices(['一级', '二级', '三级', '四级']) }),
      field('CheckBox', 'kinds', '残疾类别', choices(['视力', '听力', '言语', '肢体', '智力', '精神'])),
    ],
  },
  { id: 13, groupId: 1, name: '临时救助', ages: [20, 90], form: [] },
  {
    id: 21, groupId: 2, name: '独居老人', ages: [65, 110],
    form: [
      field('Text', 'contact', '紧急联系人', { isRequired, helpText: '姓名和关系' }),
      field('CheckBox', 'needs', '需要的帮助', choices(['助餐', '助医', '助洁', '陪伴'])),
      field('DateTime', 'nextVisit', '下次上门时间'),
      field('TextArea', 'health', '身体状况', { helpText: '慢性病、用药、行动能力' }),
    ],
  },
  {
    id: 22, groupId: 2, name: '孕产妇', ages: [23, 40], gender: 2,
    form: [
      field('Date', 'due', '预产期', { isRequired }),
      field('Text', 'hospital', '建档医院'),
      field('Radio', 'isFirst', '是否头胎', choices(['是', '否'], 0)),
    ],
  },
  {
    id: 23, groupId: 2, name: '助餐服务',
    form: [
      field('Text', 'phone', '送餐联系人', { isRequired, helpText: '姓名和电话' }),
      field('Radio', 'way', '用餐方式', { isRequired, ...choices(['送餐上门', '到店用餐'], 0) }),
      field('SelectOne', 'price', '补贴标准', { isRequired, ...choices(['全额补贴', '半价补贴', '自费']) }),
      field('CheckBox', 'meals', '需要的餐次', choices(['早餐', '午餐', '晚餐'], 1)),
      field('Date', 'start', '开始日期', { isRequired }),
      field('DateTime', 'tasting', '首次送餐时间'),
      field('TextArea', 'diet', '饮食禁忌', { helpText: '过敏、忌口、糖尿病餐等' }),
    ],
  },
  {
    id: 31, groupId: 3, name: '志愿者', ages: [16, 72],
    form: [
      field('SelectOne', 'hours', '可服务时段', choices(['工作日', '周末', '随时'], 1)),
      field('CheckBox', 'skills', '服务特长', choices(['维修', '医护', '法律', '文艺', '驾驶'], 0)),
      field('TextArea', 'experience', '服务经历'),
    ],
  },
  {
    id: 32, groupId: 3, name: '退役军人', ages: [22, 90],
    form: [
      field('Date', 'discharged', '退役日期', { isRequired }),
      field('DateTime', 'interview', '走访约定时间'),
    ],
  },
]

/** Always the same day, so that always the same people fit. */
const DAY_OF_ISSUE = new Date('2025-12-31')

/** About every fifth person holds a label that fits them. */
export function seedHeldLabels(members: Resident[], operator: string, dice: Dice): HeldLabel[] {
  // The throws for all members come before the first label is drawn, so the forms have no
  // influence on who is chosen. A chosen child of three gets nothing, as the lowest age of a label
  // is 5.
  return members.filter(() => dice.once(5)).flatMap(member => {
    const fitting = labelsFor(member.gender, ageOf(member.birthday!, DAY_OF_ISSUE))
    return fitting.length ? [heldLabel(dice.pick(fitting), member.id, operator, dice)] : []
  })
}

/**
 * Without `ages` the range is [Infinity, 0], which no age meets. Without a gender of its own, a
 * label is compared with the person's gender itself and so passes. A man of 68 fits 11, 12, 13,
 * 21, 31 and 32, but not 22.
 */
const labelsFor = (gender: Gender | undefined, age: number) =>
  labels.filter(({ ages: [from, to] = [Infinity, 0], ...label }) =>
    age >= from && age <= to && (label.gender ?? gender) === gender)

/**
 * The answers are keyed by `columnName`, so within one form each name must occur once; a second
 * one would overwrite the first.
 */
const heldLabel = ({ id, form }: Label, memberId: number, operator: string, dice: Dice): HeldLabel => ({
  memberId,
  metaId: id,
  operator,
  comment: dice.once(3) ? '材料已核对' : '',
  createDate: daysAgo(dice.between(1, 700)),
  param: Object.fromEntries(form.map(control => [control.columnName, filledIn(control, dice)])),
})

/**
 * Answers by `columnName`; a text control that is not listed here stays empty.
 */
const texts: Record<string, string> = {
  contact: '王丽(女儿)',
  hospital: 'Birchley市人民医院',
  health: '高血压,按时服药。\n行动自如。',
  experience: '参加过夏季助老送餐。',
}

function filledIn({ inputType, columnName, isRequired, listItems = [] }: FormControl, dice: Dice) {
  // One optional control in four is left blank. Required ones skip this throw altogether.
  if (!isRequired && dice.once(4)) return ''
  switch (inputType) {
    case 'Text':
    case 'TextArea': return texts[columnName] ?? ''
    case 'Date': return daysAgo(dice.between(30, 3000)).slice(0, 10)
    // A negative number of days ago lies ahead: these appointments are 1 to 20 days away, cut to
    // the minute and with a space for the T.
    case 'DateTime': return daysAgo(-dice.between(1, 20)).slice(0, 16).replace('T', ' ')
    // Each box is ticked by a throw of its own, and the values are joined by commas, like `1,3`;
    // with none ticked this is an empty string.
    case 'CheckBox': return listItems.filter(() => dice.once(2)).map(one => one.value).join()
    // Radio and SelectOne need at least one item, or there is no `value` to read.
    default: return dice.pick(listItems).value
  }
}
