import type { FamilyMemberRecord } from '@/api/household'
import type { Line } from '@/components/lines'
import {
  codeText, DomicileStatus, EducationLevel, LiveType, MaritalStatus, PoliticalStatus, relationInWords, RelationToHead,
} from '@/domain/person/codes'
import type { Edition } from '@/units/edition'

// What is shown of the persons in a flagged household.

/** Told by the code alone: in a faulty household the identity numbers prove nothing. */
export const relationOf = ({ relationshipToFamilyHead: code }: FamilyMemberRecord) =>
  relationInWords(code, codeText(RelationToHead, code))

const noted = (label: string, text?: string): Line => ({ label, value: text || '空' })

/** Without access a number is only hidden: "空" would not be true. */
export function rowsOf(member: FamilyMemberRecord, edition: Edition, hasAccess: boolean): Line[] {
  const isV2 = edition === 'v2'
  return [
    (hasAccess || !!member.idNumber) && noted('身份证号', member.idNumber),
    noted('民族', member.national),
    noted('当前生活所在地址', member.address),
    isV2 && { label: '居住类型', value: codeText(LiveType, member.newLiveType) },
    { ...noted('联系电话', member.tel), isPhone: !!member.tel },
    noted('备注', member.comment),
    noted('户籍所在地', member.placeOfDomicile),
    !isV2 && { label: '户籍状态', value: codeText(DomicileStatus, member.placeOfDomicileStatus) },
    { label: '文化程度', value: codeText(EducationLevel, member.educationLevel) },
    !isV2 && { label: '婚姻状况', value: codeText(MaritalStatus, member.maritalStatus) },
    { label: '政治面貌', value: codeText(PoliticalStatus, member.politicalStatus) },
    noted('工作单位', member.workUnits),
    noted('职务', member.position),
  ].filter(row => row !== false)
}
