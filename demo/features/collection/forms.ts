/*
 * Checks the bodies of the collection's write calls and gives many faults a message of their own.
 * Small schemas for codes, flags and dates are combined into one form for each kind of record.
 * Rules that join two fields, such as a flag and its reason, follow as `refine` steps.
 */
import { z } from 'zod'
import type { CodeTable } from '../../../src/api/collection'
import { code, filled, photos, text } from '../../server/input'
import { codeOf, codeRows } from './codes'

// What the writes of data collection must look like.

const yesOrNo = code([0, 1])
const day = z.iso.date()

/**
 * Takes 1 as well as '1' and passes the value on in the type it came in, so codes have to be
 * compared as text.
 */
const codeIn = (table: CodeTable) => z.union([z.string(), z.number()])
  .refine(value => codeRows.some(row => row.t_name === table && String(row.p_code) === String(value)))
const codeOrNone = (table: CodeTable) => z.union([z.literal(''), codeIn(table)]).default('')

export const buildingForm = z.object({
  ld_name: filled('请输入楼栋简称!'),
  bzdz: filled('请输入标准楼栋地址!'),
  x: z.number().min(-180).max(180).nullish(),
  y: z.number().min(-90).max(90).nullish(),
  build_type: codeIn('建筑类型'),
  find_flag: yesOrNo,
  find_flag_remark: text,
  zImagePath: photos,
}).refine(form => !form.find_flag || form.find_flag_remark, '请输入楼栋无法找到备注!')

/**
 * `safeExtend` keeps the refinement of `buildingForm`: a building that can't be found needs its
 * remark here too.
 */
export const reliefBuildingForm = buildingForm.safeExtend({ gz_type: codeIn('构筑物类型') })

/**
 * The flags decide what else is required: `bdc_flag` 1 asks for `bdc`, 0 for `no_bdc_reason`.
 */
export const houseForm = z.object({
  hs_user_type: codeIn('房屋用途'),
  bdc_flag: yesOrNo,
  bdc: text,
  no_bdc_reason: codeOrNone('无不动产原因'),
  empty_flag: yesOrNo,
  empty_reason: text,
  zImagePath: photos,
})
  .refine(form => !form.bdc_flag || form.bdc, '请输入不动产证号!')
  .refine(form => form.bdc_flag || form.no_bdc_reason !== '', '请选择无不动产证原因!')
  .refine(form => !form.empty_flag || form.empty_reason, '请输入空置原因!')

/**
 * Trimmed, so that ' 1' and '1' are the same floor when houses are compared.
 */
const placeName = (otherwise: string) => filled(otherwise).trim()

export const newHouseForm = houseForm.safeExtend({
  hs_bzdz: filled('请输入户室标准地址!'),
  dyh: placeName('请输入单元号!'),
  lch: placeName('请输入楼层号!'),
  hsh: placeName('请输入房号!'),
  lddz: filled('请输入楼栋地址!'),
  hs_code: filled('请输入户室编码!'),
})

const identity = {
  xm: filled('请输入姓名!'),
  zjlx: codeIn('证件类型'),
  gmsfhm: filled('请输入证件号码!'),
  xb: z.enum(['男', '女']),
  csrq: day,
  rklx: codeIn('人口类型'),
  jzlx: code([0, 1]).transform(String),
}

/**
 * Only an identity card has the form of its number checked: 15 digits, or 17 and a digit or X. A
 * passport number just has to be filled in.
 */
export const personForm = z.object({
  ...identity,
  sjhm: text.refine(phone => /^(1[3-9]\d{9})?$/.test(phone), '请输入正确的手机号!'),
  gj: text,
  jg: codeOrNone('籍贯'),
  mz: codeOrNone('名族'),
  whcd: codeOrNone('文化程度'),
}).refine(
  ({ zjlx, gmsfhm }) => String(zjlx) !== String(codeOf('证件类型', '居民身份证')) || /^(\d{15}|\d{17}[\dX])$/i.test(gmsfhm),
  '请输入正确的身份证号码!',
)

export const reliefPersonForm = z.object({
  ...identity,
  gj: filled(), mz: codeIn('名族'), whcd: codeIn('文化程度'),
  hjdz: filled(), zjdz: filled(), xzdz: filled(),
  jj_reason: codeIn('救济状态'), move_reason: filled(), change_hs_id: filled(),
})

export const unitForm = z.object({
  tyshxydm: filled('请输入统一社会信用代码!'),
  jgmc: filled('请输入企业名称!'),
  zrrxm: filled(), clrq: day, hzrq: day, jyzt: filled(), djjgmc: filled(), dwlx: codeIn('单位类型'), qylx: filled(),
  zcdz: filled(), zczj: text, jyfw: filled(), remark: text,
  zImagePath: text,
})

export const reliefUnitForm = z.object({
  tyshxydm: filled('请输入统一社会信用代码!'), zcdz: filled('请输入住所!'), jj_result: codeIn('救济状态'),
})
