/*
 * Builds the field lists of three house forms: a new house, a house on record, and a relief house.
 * All three share the fields on the certificate and vacancy, where two switches decide which
 * dependent fields are shown. They differ in the place: a new house has it typed in, the other two
 * show it as plain text.
 */
import type { HouseDetails, HousePlace, NewHouse } from '@/api/collection'
import { address, chosen, long, typed, type Fields } from './fields'

export type House = HouseDetails & HousePlace

/** What the three forms of a house word differently. */
const usualWords = {
  certificate: '是否有不动产证', reason: '无不动产证原因', reasonRefusal: '请选择无不动产证原因', vacancy: '是否为空置房',
}

/**
 * A form passes only the words that differ, since they are spread over the usual ones. With `{
 * reason: '不动产证原因' }` the label changes, while the refusal stays '请选择无不动产证原因'.
 */
function detailFields(ownWords: Partial<typeof usualWords> = {}): Fields<HouseDetails> {
  const words = { ...usualWords, ...ownWords }
  return [
    chosen('hs_user_type', '房屋用途', { table: '房屋用途', placeholder: '请选择' }),
    { key: 'bdc_flag', label: words.certificate, kind: 'switch' },
    typed('bdc', '不动产证号', { ...long, shownIf: form => !!form.bdc_flag }),
    chosen('no_bdc_reason', words.reason, {
      table: '无不动产原因', title: '请选择无不动产证原因', placeholder: '请选择', refusal: words.reasonRefusal,
      // The exact opposite of the condition on `bdc`, so one of the two fields is shown for either
      // position of the switch.
      shownIf: form => !form.bdc_flag,
    }),
    { key: 'empty_flag', label: words.vacancy, kind: 'switch' },
    typed('empty_reason', '空置原因', { kind: 'area', shownIf: form => !!form.empty_flag }),
  ]
}

const placeFields = (shownIf?: () => boolean): Fields<HousePlace> => [
  { key: 'dyh', label: '单元', kind: 'plain', shownIf, heading: '基本信息' },
  { key: 'lch', label: '楼层', kind: 'plain', shownIf },
  { key: 'hsh', label: '房号', kind: 'plain', shownIf },
]

export const newHouseFields: Fields<NewHouse> = [
  typed('hs_bzdz', '户室标准地址', { ...address, heading: '基本信息' }),
  typed('dyh', '单元号', { label: '单元' }),
  typed('lch', '楼层', { refusal: '请输入楼层号' }),
  typed('hsh', '房号'),
  typed('lddz', '楼栋地址', address),
  typed('hs_code', '户室编码'),
  ...detailFields(),
]

/**
 * The condition comes as a function, so it is asked whenever the fields are evaluated and isn't
 * fixed when the list is built.
 */
export const houseFields = (showsPlace: () => boolean): Fields<House> => [
  ...placeFields(showsPlace),
  ...detailFields({ reason: '不动产证原因' }),
]

export const reliefHouseFields: Fields<House> = [
  ...placeFields(),
  { key: 'hs_bzdz', label: '地址描述', kind: 'plain' },
  ...detailFields({ certificate: '是否有不动产', reasonRefusal: '请选择无不动产原因', vacancy: '是否空置' }),
]
