/** What a party member must have done on every visit. */
export const duties = ['已修正家庭成员联系方式', '已上报家庭成员流出情况及目的地', '已登记家庭成员健康状况', '已询问是否有租户人员变化']

// and what else may have been done
export const PUBLICITY = '已进行政策宣传'
export const HELP = '已协助社区其他事务'

/** What a party member says of a visit. All lists are in the order of the taps. */
export interface Pledge {
  duties: string[]
  extras: string[]
  /** The titles of those that were made known. */
  policies: string[]
  /** What the help was. */
  help: string
}

export const newPledge = (): Pledge => ({ duties: [], extras: [], policies: [], help: '' })

/** What is ticked now: first what was ticked before, then what is new. */
export const inTapOrder = (before: readonly string[], now: readonly string[]) =>
  [...new Set([...before.filter(one => now.includes(one)), ...now])]

export function visitContentOf({ duties, extras, policies, help }: Pledge) {
  const inWords = (extra: string) => extra === PUBLICITY
    ? [PUBLICITY, ...policies.map(title => `宣传了“${title}”`)]
    : [help ? `${HELP}：${help}` : HELP]
  return [...duties, ...extras.flatMap(inWords)].join('，')
}
