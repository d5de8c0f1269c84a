import { GetCurrentSheqv } from '@/units/tree'

const encoded = (value: unknown) => encodeURIComponent(value == null ? '' : String(value))

/** A path whose values can't change what the path means: a name may hold "&", "/" or "%". */
export const path = (texts: TemplateStringsArray, ...values: unknown[]) =>
  texts.reduce((whole, text, i) => whole + encoded(values[i - 1]) + text)

/** A path under the prefix of the community that is current when the call is made. */
export const inCommunity = (texts: TemplateStringsArray, ...values: unknown[]) =>
  (GetCurrentSheqv()?.prefix ?? '') + path(texts, ...values)

export const NO_EMERGENCY_CONTROL = '当前社区未开通应急管理！'
export const hasEmergencyControl = () => !!GetCurrentSheqv()?.emergencyPrefix

/** Emergency management has a prefix of its own, and not every community takes part. */
export const inEmergency = (texts: TemplateStringsArray, ...values: unknown[]) =>
  needed('emergencyPrefix', NO_EMERGENCY_CONTROL) + path(texts, ...values)

/** So has the secretary's review ("huiji"). */
export const inHuiji = (texts: TemplateStringsArray, ...values: unknown[]) =>
  needed('huijiPrefix', '当前社区未开通事务审核！') + path(texts, ...values)

function needed(prefix: 'emergencyPrefix' | 'huijiPrefix', otherwise: string) {
  const value = GetCurrentSheqv()?.[prefix]
  if (!value) throw new Error(otherwise)
  return value
}
