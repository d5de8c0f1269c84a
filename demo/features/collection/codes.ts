/*
 * Numbers the options of each code table from 1, in the order in which they are listed.
 */
import type { CodeRow, CodeTable } from '../../../src/api/collection'

/**
 * Add new names at the end: one put in between shifts the codes behind it.
 */
const tables: Record<CodeTable, string[]> = {
  建筑类型: ['住宅楼', '商住楼', '办公楼', '厂房', '自建房', '构筑物'],
  构筑物类型: ['非构筑物', '门卫室', '配电房', '车棚', '其他'],
  房屋用途: ['居住', '出租', '商用', '办公', '仓储'],
  无不动产原因: ['正在办理', '历史遗留', '小产权房', '单位公房', '其他'],
  单位类型: ['企业', '个体工商户', '事业单位', '社会组织'],
  证件类型: ['居民身份证', '护照'],
  籍贯: ['湖北', '湖南', '河南', '安徽', '四川', '其他'],
  名族: ['汉族', '回族', '土家族', '苗族', '满族', '其他'],
  文化程度: ['小学', '初中', '高中', '大专', '本科', '研究生'],
  人口类型: ['户籍人口', '流动人口', '境外人员'],
  救济状态: ['信息属实', '已更正', '已迁出', '无法核实'],
}

/** As records hold it: a number, where the table gives a text. */
export const codeOf = (table: CodeTable, name: string) => tables[table].indexOf(name) + 1

/**
 * `p_code` is text, while `codeOf` gives a number: 护照 is '2' here and 2 there.
 */
export const codeRows: CodeRow[] = Object.entries(tables).flatMap(([t_name, names]) =>
  names.map((p_name, i) => ({ t_name, p_name, p_code: String(i + 1) })))
