import dayjs from 'dayjs'
import type { AbnormalHouseholdRow, KeyPersonRow } from '@/api/household'
import type { CardLine } from '@/components/list/ListCard.vue'

// What the two lists tell of a row.

/** The lines of a remark, run together. Some servers write one of digits only as a number. */
const remarkOf = (comment?: string | number | null) => String(comment ?? '').replace(/^\r\n/, '').replaceAll('\r\n', '，')

/** Without access to sensitive data a number is only hidden: "无" would not be true. */
const numberLine = (idNumber?: string): CardLine => ({ label: '身份证号：', value: idNumber, missing: '' })

export const abnormalLines = ({ gridName, idNumber, comment, address }: AbnormalHouseholdRow): CardLine[] => [
  { label: '网格名称：', value: gridName },
  numberLine(idNumber),
  { label: '备注：', value: remarkOf(comment) },
  { label: '家庭住址：', value: address },
]

const URGENT_WITHIN = 3 // days

const dayOf = (time?: string) => time?.slice(0, 10)

/** By the phone's calendar; what is overdue is urgent, too. */
const isUrgent = (dueDay?: string) => !!dueDay && dayjs(dueDay).isBefore(dayjs().add(URGENT_WITHIN + 1, 'day'), 'day')

export const keyPersonLines = (person: KeyPersonRow): CardLine[] => [
  { label: '民族：', value: `${person.national || '无'}\u3000年龄：${person.age || '无'}` },
  { label: '网格名称：', value: person.gridName },
  numberLine(person.idNumber),
  { label: '家庭住址：', value: person.address },
  { label: '联系电话：', value: person.tel, missing: '' },
  { label: '所属社区：', value: person.communityName },
  { label: '走访时间：', value: dayOf(person.visitTime) },
  { label: '下一次走访时间：', value: dayOf(person.nextVisitTime), isRed: isUrgent(dayOf(person.nextVisitTime)) },
]
