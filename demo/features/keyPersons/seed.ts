/*
 * Builds the initial list of flagged households by checking each for its number of heads and for
 * missing or repeated identity numbers.
 */
import type { Household, People } from '../../records/people'
import type { Abnormal } from './abnormal'

/** An entry for every household whose data can't be right. A remark never tells an identity number. */
export function seedAbnormal({ households }: People): Abnormal {
  const numbers = households.flatMap(one => one.members).map(one => one.idNumber)
  // A number is repeated if its first and last positions differ. Persons without one never get
  // here, or they would all count as repeats of each other.
  const isDouble = (idNumber: string) => numbers.indexOf(idNumber) !== numbers.lastIndexOf(idNumber)

  function faultsOf({ members }: Household) {
    const heads = members.filter(one => one.relationshipToFamilyHead === 1).length
    return [
      heads === 0 && '该户没有户主',
      heads > 1 && '该户登记了两位户主',
      ...members.map(({ name, idNumber }) => idNumber ? isDouble(idNumber) && `${name}的身份证号与他人重复` : `${name}缺少身份证号`),
    ].filter(fault => fault !== false)
  }

  // The index counts flagged households only, so ids run on from 501 without gaps. Entries 0, 3, 6
  // and so on get an extra line.
  const abnormalEntries = households.filter(one => faultsOf(one).length).map((household, i) => ({
    id: 501 + i,
    householdId: household.id,
    comment: [...faultsOf(household), ...i % 3 ? [] : ['请上门核实']].join('\r\n'),
  }))
  return { abnormalEntries }
}
