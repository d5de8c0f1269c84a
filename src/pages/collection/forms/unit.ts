/*
 * Turns the text of a unit search into a query, and defines the field lists of the unit forms for
 * verification and relief.
 */
import type { ReliefUnit, UnitDetails } from '@/api/collection'
import { idNumberOf } from '@/units/text'
import { address, chosen, long, optional, typed, type Fields } from './fields'

/** What doesn't look like a unified social credit code is taken for a name. */
export function unitSearchOf(text: string) {
  const code = idNumberOf(text)
  // Eighteen capitals or digits make a code query. Anything else, such as 17 characters, searches
  // by name, and then with the trimmed input rather than with what `idNumberOf` made of it.
  return /^[A-Z\d]{18}$/.test(code) ? { Tyshxydm: code } : { Zcmc: text.trim() }
}

export const unitFields: Fields<UnitDetails> = [
  typed('tyshxydm', '统一社会信用代码', { kind: 'idCard', heading: '企业信息' }),
  typed('jgmc', '企业名称', long),
  typed('zrrxm', '法定代表人'),
  chosen('clrq', '成立日期', { kind: 'date' }),
  chosen('hzrq', '核准日期', { kind: 'date' }),
  typed('jyzt', '企业状态', { refusal: '请选择企业状态' }),
  typed('djjgmc', '登记机关', long),
  chosen('dwlx', '单位类型', { table: '单位类型', placeholder: '请选择' }),
  typed('qylx', '企业类型', { ...long, refusal: '请选择企业类型' }),
  typed('zcdz', '住所', { ...long, refusal: '请选择住所' }),
  typed('zczj', '注册资本', optional),
  typed('jyfw', '经营范围', { kind: 'area' }),
  typed('remark', '备注', { ...optional, kind: 'area' }),
]

/**
 * Spreading `address` first lets the placeholder after it win; in the other order the shared one
 * could replace it.
 */
export const reliefUnitFields: Fields<ReliefUnit> = [
  typed('tyshxydm', '统一社会信用代码', { kind: 'idCard' }),
  typed('zcdz', '住所', { ...address, placeholder: '请输入' }),
  chosen('jj_result', '救济结果', { table: '救济状态', placeholder: '请选择', asText: true }),
]
