import { byCode, byPosition, byText, textOf, type Option } from '@/units/options'

// The codes in records of persons. Forms offer a table in its order; "空" (0) counts as nothing chosen there.

/** What a screen shows for a code. An empty text stands for 0; some screens have a word of their own for it. */
export function codeText(table: readonly Option<number>[], code: unknown, unset = '空') {
  const text = textOf(table, code === '' ? 0 : code)
  return text === '空' ? unset : text
}

export const Gender = byCode({ 1: '男', 2: '女' })

/** Records hold the name itself. */
export const EthnicGroup = byText([
  '汉族', '壮族', '满族', '回族', '苗族', '维吾尔族', '土家族', '彝族', '蒙古族', '藏族', '布依族', '侗族', '瑶族', '朝鲜族',
  '白族', '哈尼族', '哈萨克族', '黎族', '傣族', '畲族', '傈僳族', '仡佬族', '东乡族', '高山族', '拉祜族', '水族', '佤族',
  '纳西族', '羌族', '土族', '仫佬族', '锡伯族', '柯尔克孜族', '达斡尔族', '景颇族', '毛南族', '撒拉族', '布朗族', '塔吉克族',
  '阿昌族', '普米族', '鄂温克族', '怒族', '京族', '基诺族', '德昂族', '保安族', '俄罗斯族', '裕固族', '乌兹别克族', '门巴族',
  '鄂伦春族', '独龙族', '塔塔尔族', '赫哲族', '珞巴族',
])

export const EducationLevel = byPosition([
  '空', '博士', '硕士', '本科', '大专', '中专和中技', '技工学校', '高中', '初中', '小学', '学前教育', '其他',
])

export const MaritalStatus = byPosition(['空', '已婚', '未婚', '丧偶', '离异', '再婚'])

export const PoliticalStatus = byPosition(['空', '群众', '党员'])

export const DomicileStatus = byPosition(['空', '本社区', '本市其它乡镇或社区', '本省其它县市', '其它省'])
export const RemovedDomicileStatus = byPosition(['空', '本社区', '本市其他乡镇或社区', '本省其他县市', '其他省'])

export const ResidentialType = byCode({ 1: '常住', 10: '流出', 11: '流入' })
/** The same field in edition v2, where `LiveType` tells how somebody lives. */
export const ResidentialStatus = byCode({ 1: '本社区', 10: '流出', 11: '流入', 12: '本市其他乡镇或社区' })
export const RemovedResidentialType = byCode({
  1: '常住', 2: '租住', 3: '门店', 4: '单位', 5: '村民', 6: '党员', 7: '空挂户', 10: '流出', 11: '流入',
})

/** How somebody lives; only edition v2 asks. */
export const LiveType: Option<number>[] = [
  { text: '空', value: 0 },
  { text: '自住', value: 1 },
  { text: '自住非常住（空置）', value: 11 },
  ...[2, 3, 4, 5, 6, 7, 8, 9, 10].map(value => ({ text: `租住${value}`, value })),
]

/** Why somebody was taken out of a household. */
export const RemoveTypes = byCode({ 1: '死亡', 2: '其他' })

/** Whether somebody came back from a region at risk. */
export const TemperatureDetection = byPosition(['不明确', '是', '否'])

export const RelationToHead = byCode({
  ...[
    '空', '户主', '妻子', '丈夫', '儿子', '儿媳妇', '女儿', '女婿', '父亲', '母亲', '岳父', '岳母', '公公', '婆婆', '祖父', '祖母',
    '外祖父', '外祖母', '孙子', '孙媳', '孙女', '孙女婿', '外孙', '外孙媳', '外孙女', '外孙女婿', '哥哥', '姐姐', '弟弟', '妹妹',
    '嫂子', '姐夫', '弟媳', '妹夫 ', '侄子', '侄女', '外甥', '外甥女', '租户',
  ],
  96: '配偶', 97: '父母', 98: '岳父母', 99: '其他',
})
/** Without the codes that only abnormal households know. */
export const HouseholdRelation = RelationToHead.filter(({ value }) => value < 96 || value > 98)

/** A relation said in full, such as "户主的女儿"; a code without a name stays unsaid. */
export function relationInWords(code: unknown, name: string) {
  if (!name) return ''
  return { 0: '与户主关系未知', 1: '户主', 99: '与户主有其他关系' }[Number(code)] ?? `户主的${name}`
}
