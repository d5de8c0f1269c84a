/*
 * Describes the building forms of data collection as tables of fields; relief work takes the
 * common fields and adds a required choice at the end.
 */
import type { BuildingDetails, ReliefBuilding } from '@/api/collection'
import { address, chosen, typed, type Fields } from './fields'

/**
 * The coordinates have no row but are sent back as they came. The remark is required only while
 * the switch is on; otherwise it goes out empty, whatever the form still holds.
 */
const detailFields = (nameRefusal: string): Fields<BuildingDetails> => [
  typed('ld_name', '标准楼栋简称', { placeholder: '请输入', refusal: nameRefusal }),
  typed('bzdz', '标准楼栋地址', { ...address, placeholder: '请输入' }),
  { key: 'x', label: '经度', kind: 'unseen' },
  { key: 'y', label: '纬度', kind: 'unseen' },
  chosen('build_type', '建筑类型', { table: '建筑类型', placeholder: '请选择' }),
  { key: 'find_flag', label: '是否无法找到楼栋', kind: 'switch' },
  typed('find_flag_remark', '楼栋无法找到备注', { kind: 'area', placeholder: '请输入', shownIf: form => !!form.find_flag }),
]

export const buildingFields = detailFields('请输入楼栋简称')

export const reliefBuildingFields: Fields<ReliefBuilding> = [
  ...detailFields('请输入标准楼栋简称'),
  chosen('gz_type', '构筑物类型', { label: '构筑物类型（仅构筑物选择）', title: '请选择构筑物类型', table: '构筑物类型', placeholder: '请选择' }),
]
