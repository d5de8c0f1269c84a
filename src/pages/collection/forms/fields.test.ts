/*
 * Runs the field tables of buildings, houses, persons and units as a form would: a record is
 * turned into form values, checked, and either refused with the first message or reduced to what
 * is sent. A change to a shared rule in the field helpers thus shows up across the forms.
 */
import { expect, test } from 'vitest'
import { firstFailure } from '@/composables/useForm'
import { buildingFields, reliefBuildingFields } from './building'
import { checksOf, sentOf, valuesOf, type Fields } from './fields'
import { houseFields, newHouseFields, reliefHouseFields } from './house'
import { personFields, reliefPersonFields } from './person'
import { reliefUnitFields, unitFields, unitSearchOf } from './unit'

/**
 * The values are texts, as the number 1 in a person's record becomes '1' before the check looks at
 * it.
 */
const tables = { 证件类型: [{ text: '居民身份证', value: '1' }, { text: '护照', value: '2' }] }

/** A form that is opened with a record and sent at once: its first message, or what goes out. */
const formOf = <Form>(fields: Fields<Form>) => (record: object) => {
  const form = valuesOf(fields, record)
  // Checks run in the order of the fields, so a case with several gaps names only the topmost one.
  return firstFailure(form, checksOf(fields, () => tables))?.text ?? sentOf(fields, form)
}

const forms = {
  building: formOf(buildingFields), reliefBuilding: formOf(reliefBuildingFields),
  newHouse: formOf(newHouseFields), house: formOf(houseFields(() => true)), reliefHouse: formOf(reliefHouseFields),
  person: formOf(personFields), reliefPerson: formOf(reliefPersonFields),
  unit: formOf(unitFields), reliefUnit: formOf(reliefUnitFields),
}

/**
 * The 0 in `build_type` is on purpose: it is a valid code and must not be refused as empty.
 */
const building = { ld_name: '2栋', bzdz: '清源路3号', x: null, y: null, build_type: 0 }
const house = { hs_user_type: 1, bdc_flag: 1, bdc: '第1号', no_bdc_reason: '', empty_flag: 0, empty_reason: '' }
const person = {
  xm: '王明', sjhm: '', zjlx: 1, gmsfhm: '99010219900307001x', xb: '男', csrq: '1990-03-07', gj: '中国', jg: '', mz: '', whcd: '',
  rklx: 1, jzlx: 0,
}
/**
 * Codes marked `asText` go out as texts even though the record held numbers.
 */
const personSent = { ...person, zjlx: '1', rklx: '1', jzlx: '0' }
const unit = {
  tyshxydm: '9', jgmc: '店', zrrxm: '王', clrq: '2020-01-01', hzrq: '2020-01-01', jyzt: '存续', djjgmc: '局', dwlx: 1, qylx: '个体',
  zcdz: '路', jyfw: '零售',
}

// In the third building row `find_flag` is missing and becomes 0, which hides the remark, so 已拆 is
// sent as ''; `ld_id` is no field and is dropped. In the house row with `bdc_flag` '1' the switch
// becomes 1, and the hidden reasons are emptied in the same way. E12345678 is refused as an
// identity card but accepted as a passport, so the check depends on the chosen document.
test.each<[keyof typeof forms, object, string | object]>([
  ['building', {}, '请输入楼栋简称'],
  ['building', { ...building, find_flag: '1' }, '请输入楼栋无法找到备注'],
  ['building', { ...building, find_flag_remark: '已拆', ld_id: 7 }, { ...building, find_flag: 0, find_flag_remark: '' }],
  ['reliefBuilding', {}, '请输入标准楼栋简称'],
  ['reliefBuilding', building, '请选择构筑物类型'],

  ['newHouse', { hs_bzdz: '址' }, '请输入单元号'],
  ['newHouse', { hs_bzdz: '址', dyh: '1' }, '请输入楼层号'],
  ['house', { ...house, bdc: null }, '请输入不动产证号'],
  ['house', { ...house, bdc_flag: 0 }, '请选择无不动产证原因'],
  ['house', { ...house, empty_flag: '1' }, '请输入空置原因'],
  ['house', { ...house, dyh: 1, bdc_flag: '1', no_bdc_reason: 2, empty_reason: '外出' }, house],
  ['reliefHouse', { ...house, bdc_flag: 0 }, '请选择无不动产原因'],
  ['reliefHouse', { ...house, bdc_flag: 0, no_bdc_reason: 2 }, { ...house, bdc_flag: 0, bdc: '', no_bdc_reason: 2 }],

  ['person', person, personSent],
  ['person', { ...person, sjhm: '12400001234', zjlx: null }, '请输入正确的手机号'],
  ['person', { ...person, gmsfhm: '' }, '请输入证件号码'],
  ['person', { ...person, gmsfhm: '9901021990030700' }, '请输入正确的身份证号码'],
  ['person', { ...person, gmsfhm: 'E12345678' }, '请输入正确的身份证号码'],
  ['person', { ...person, gmsfhm: 'E12345678', zjlx: 2 }, { ...personSent, gmsfhm: 'E12345678', zjlx: '2' }],
  ['reliefPerson', { ...person, gmsfhm: '1' }, '请选择民族'],
  ['reliefPerson', { ...person, mz: 1, whcd: 1, hjdz: ' ', zjdz: '址' }, '请输入现居住地'],

  ['unit', { ...unit, jyzt: null }, '请选择企业状态'],
  ['unit', { ...unit, id: 3, hs_id: 4 }, { ...unit, zczj: '', remark: '' }],
  ['reliefUnit', unit, '请选择救济结果'],
  ['reliefUnit', { ...unit, jj_result: 2 }, { tyshxydm: '9', zcdz: '路', jj_result: '2' }],
])('%s, case %#', (form, record, outcome) => {
  expect(forms[form](record)).toEqual(outcome)
})

// Each area without `oneLine` must be named here, so a new address field that lacks it fails the
// test.
test('no address holds a line break', () => {
  const fields = [buildingFields, newHouseFields, reliefPersonFields, unitFields, reliefUnitFields].flat<Fields<never>[]>()
  const areas = fields.filter(({ kind, oneLine }) => kind === 'area' && !oneLine).map(({ label }) => label)
  expect(areas).toEqual(['楼栋无法找到备注', '空置原因', '不住在这里原因', '经营范围', '备注'])
})

// Only a text of exactly 18 characters is searched as a code, once blanks are removed and letters
// raised; 17 or 19 make it a name, which loses its outer blanks and keeps the inner ones.
test.each([
  ['91990102MA00001001', { Tyshxydm: '91990102MA00001001' }],
  ['91990102 ma00001001 ', { Tyshxydm: '91990102MA00001001' }],
  ['91990102MA0000100', { Zcmc: '91990102MA0000100' }],
  ['91990102MA000010011', { Zcmc: '91990102MA000010011' }],
  ['清源 理发店 ', { Zcmc: '清源 理发店' }],
])('"%s" is searched as %o', (text, query) => {
  expect(unitSearchOf(text)).toEqual(query)
})
