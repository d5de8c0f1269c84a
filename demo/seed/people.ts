/*
 * Invents the residents of a community, and from them its removed people, held labels and vacant
 * houses. `seedPeople` goes through the households one by one; `familyOf` turns a pattern of
 * relations into persons, whose details come from `identity`, `residence` and `circumstances`.
 * Nearly everything draws from one dice, so a draw more or less changes all that follow it; only
 * the removed people have a series of their own. Dates made with `daysAgo` move with the clock,
 * while birthdays are reckoned from a fixed year.
 */
import type { Gender, VacantHouseRow } from '../../src/api/household'
import { idNumberOf, toldBy } from '../records/idNumber'
import type { Household, People, RemovedResident, Resident } from '../records/people'
import { idsAfter } from '../server/ids'
import { daysAgo } from '../server/time'
import { diceFrom, type Dice } from './dice'
import { seedHeldLabels } from './labels'
import { surnames, telOf } from './names'
import { carersAmong, type Staff } from './staff'

/** How many households live in the first grid, and in all others together. */
const HOUSEHOLDS = { first: 120, others: 60 }

/** The people of a community; always the same ones. */
export function seedPeople({ grids, gridMembers, partyMembers }: Staff): People {
  // The id of the first grid is the seed, so communities with different grid ids get different
  // people.
  const dice = diceFrom(grids[0]!.id)
  // There must be a second grid, since the last 60 households are dealt out among `otherGrids`.
  const [firstGrid, ...otherGrids] = grids
  // At most six people live in each of the 180 households, so these ids stay well below 30001,
  // where those of the removed people begin.
  const nextId = idsAfter(20000)

  const households = Array.from({ length: HOUSEHOLDS.first + HOUSEHOLDS.others }, (_, i): Household => {
    const grid = i < HOUSEHOLDS.first ? firstGrid! : dice.pick(otherGrids)
    // The further members at the end of the list get no households.
    const carers = carersAmong(partyMembers).filter(one => one.gridId === grid.id)
    // most households of a grid are in the care of its first party member, some in nobody's
    const carer = dice.once(5) ? undefined : dice.once(2) ? carers[0] : dice.pick(carers)
    return {
      id: 1001 + i,
      gridId: grid.id,
      partyMemberId: carer?.userId,
      isTemperatureNormal: dice.once(15),
      members: familyOf(i, dice).map(person => ({ id: nextId(), ...person })),
    }
  })
  // A new array, but of the same resident objects: what `registerTwice` changes here shows in the
  // households too.
  const members = households.flatMap(one => one.members)
  // Has to come before the labels are dealt, which then go by the details as they stand after this
  // change.
  registerTwice(members)

  return {
    households,
    removedMembers: removedFrom(households, gridMembers),
    heldLabels: seedHeldLabels(members, gridMembers[0]!.name, dice),
    vacantHouses: Array.from({ length: 23 }, (_, i) => vacantHouse(i, dice.pick(grids).name, dice)),
    accessEnds: new Map(),
  }
}

/** Two persons have the number of somebody else by mistake. */
function registerTwice(members: Resident[]) {
  // Those without a number are left out, so there must be at least 141 others. Number 110 gets the
  // identity number of 60, and 140 that of 90, along with what `toldBy` reads from it; names and
  // addresses stay.
  const known = members.filter(one => one.idNumber)
  for (const i of [60, 90]) {
    const { idNumber } = known[i]!
    Object.assign(known[i + 50]!, { idNumber, ...toldBy(idNumber) })
  }
}

/** A dozen from the first grid, and one from another. They have dice of their own, and change nobody who lives here. */
function removedFrom(households: Household[], gridMembers: Staff['gridMembers']): RemovedResident[] {
  // The seed is the number of households, 180 everywhere, so each community draws the same series
  // here.
  const dice = diceFrom(households.length)
  // Places 30 to 41 lie within the 120 households of the first grid; the last household belongs to
  // another. Only surname and address are taken from the head.
  return [...households.slice(30, 42), households.at(-1)!].map(({ id, gridId, members: [head] }, i) => {
    // Places 0, 3, 6, 9 and 12, so five of the thirteen have died.
    const hasDied = i % 3 === 0
    const [sex, age] = [dice.pick<Sex>([1, 2]), hasDied ? dice.between(75, 95) : dice.between(20, 50)]
    return {
      id: 30001 + i,
      familyId: id,
      relationshipToFamilyHead: 99,
      name: head!.name[0] + givenName(sex, dice),
      address: head!.address,
      ...identity(sex, age, dice),
      ...residence(head!.address ?? '', dice),
      ...circumstances(age, false, dice),
      removeType: hasDied ? 1 : 2,
      removeReason: hasDied ? '因病去世' : dice.pick(['迁往外地', '租约到期', '重复登记']),
      operationName: gridMembers.find(one => one.gridId === gridId)!.name,
    }
  })
}

/** 1: male, 2: female. */
type Sex = Exclude<Gender, 0>

/**
 * `headAge` is only a middle value, which `familyOf` varies by up to two years.
 */
type Home = [head: Sex, headAge: number, relations: number[]]

/** How most people live: the relation codes of everybody in a household, from its head (1) on. */
const usualHomes: Home[] = [
  [1, 38, [1, 2, 4]], [1, 44, [1, 2, 6]], [1, 41, [1, 2, 4, 6]], [2, 39, [1, 3, 6]], [1, 36, [1, 2, 6, 8, 9]],
  [1, 71, [1, 2]], [1, 66, [1, 2, 4, 5, 18]], [1, 69, [1, 2, 4, 5, 18, 20]], [2, 76, [1]], [1, 29, [1]],
  [1, 33, [1, 2]], [2, 45, [1, 4]], [1, 52, [1, 2, 4]], [2, 31, [1, 3, 4]],
]

/** How others live; every relation occurs, some households have no head, and some have two. */
const otherHomes: Home[] = [
  [1, 40, [1, 2, 4, 10, 11]], [2, 37, [1, 3, 4, 12, 13]], [1, 25, [1, 14, 15]], [2, 24, [1, 16, 17]],
  [1, 78, [1, 18, 19]], [2, 80, [1, 20, 21]], [1, 79, [1, 2, 22, 23]], [2, 81, [1, 24, 25]],
  [1, 34, [1, 26, 30]], [2, 36, [1, 27, 31]], [1, 43, [1, 28, 32]], [2, 40, [1, 29, 33]],
  [1, 57, [1, 34, 35]], [2, 59, [1, 36, 37]], [2, 70, [1, 6, 7, 24]], [2, 55, [1, 38, 38, 38, 38]],
  [1, 42, [0, 2, 4]], [1, 63, [1, 2, 1]], [1, 47, [1, 96, 97]], [2, 44, [1, 98, 99]], [1, 50, [1, 0]],
]

/**
 * `yearsOlder` is counted from the head, so children have negative numbers. Without `surname` one
 * is drawn at random.
 */
type Relative = [sex: Sex, yearsOlder: number, surname?: 'head' | 'partner' | 'father']

/** What a relation to the head says of a person. */
const relatives: Record<number, Relative> = {
  0: [1, 5], 1: [1, -3, 'head'], 2: [2, -2, 'partner'], 3: [1, 2, 'partner'],
  4: [1, -27, 'father'], 5: [2, -28], 6: [2, -27, 'father'], 7: [1, -26],
  8: [1, 27, 'head'], 9: [2, 25], 10: [1, 27, 'partner'], 11: [2, 25], 12: [1, 28, 'partner'], 13: [2, 26],
  14: [1, 52, 'head'], 15: [2, 50], 16: [1, 52], 17: [2, 50],
  18: [1, -55, 'father'], 19: [2, -55], 20: [2, -54, 'father'], 21: [1, -53],
  22: [1, -54], 23: [2, -55], 24: [2, -55], 25: [1, -53],
  26: [1, 4, 'head'], 27: [2, 4, 'head'], 28: [1, -4, 'head'], 29: [2, -4, 'head'],
  30: [2, 3], 31: [1, 5], 32: [2, -5], 33: [1, -3],
  34: [1, -27, 'head'], 35: [2, -25, 'head'], 36: [1, -27], 37: [2, -25],
  38: [1, -22], 96: [2, -1, 'partner'], 97: [1, 26, 'head'], 98: [1, 27, 'partner'], 99: [2, -8],
}

/**
 * Every third household takes the next of `otherHomes` in turn, so that each of these 21 surely
 * occurs among 180 households; the rest are drawn from the usual ones.
 */
function familyOf(i: number, dice: Dice): Omit<Resident, 'id'>[] {
  const [headSex, headAge, relations] =
    i % 3 ? dice.pick(usualHomes) : otherHomes[(i / 3) % otherHomes.length]!
  const head = dice.pick(surnames)
  const partner = dice.pick(surnames)
  // Children take the name of the man: with a woman as head, that is the partner's, even if no
  // partner lives there.
  const surnameOf = { head, partner, father: headSex === 1 ? head : partner }
  const address = addressAt(dice)
  const isCouple = relations.includes(2) || relations.includes(3)

  return relations.map((relation, k) => {
    // The first person takes sex and age from the home, whatever the relation code, so [0, 2, 4]
    // begins with code 0 but is not looked up. The entry for 1 in `relatives` serves second heads,
    // as in [1, 2, 1].
    const [sex, yearsOlder, surname] = k ? relatives[relation]! : [headSex, 0, 'head' as const]
    // Each person varies separately: under a head of 31, relation 4 gives 31 - 27 ± 2, so 2 to 6.
    // The lower bound keeps babies from getting a negative age.
    const age = Math.max(headAge + yearsOlder + dice.between(-2, 2), 0)
    return {
      relationshipToFamilyHead: relation,
      name: (surname ? surnameOf[surname] : dice.pick(surnames)) + givenName(sex, dice),
      address: dice.once(70) ? '' : address,
      ...identity(sex, age, dice),
      ...residence(address, dice),
      ...circumstances(age, relation === 1 ? isCouple : relation !== 4 && relation !== 6, dice),
    }
  })
}

const streets = ['清源路', '学府路', '望江路', '桃园巷', '南塘街', '文昌路']

/**
 * The room is a floor, a 0 and a door, like 302.
 */
const addressAt = ({ pick, between }: Dice) =>
  `${pick(streets)}${between(1, 60)}号${between(1, 9)}幢${between(1, 3)}单元${between(1, 6)}0${between(1, 4)}室`

/**
 * By sex, the characters for the first and for the last place of a given name.
 */
const characters = {
  1: ['建国志文海永立德明浩子俊晓振家宏伟光', '强军波斌康新华然轩杰东辉平林峰宇涛亮'],
  2: ['桂秀雅晓思玉丽美春佳慧静雪淑红海文小', '英兰婷梅雨珍华玲燕怡敏洁莲芳云琴娟霞'],
} as const

/**
 * One given name in five has a single character.
 */
const givenName = (sex: Sex, { pick, once }: Dice) => {
  const [first, last] = characters[sex]
  return (once(5) ? '' : pick(first)) + pick(last)
}

/** The year in which people are as old as they are told to be here. */
const CENSUS = 2025
/** No place in the country has this number, so that nobody's real identity number comes up. */
const REGION = '990102'

function identity(gender: Sex, age: number, { between, digits, once, pick }: Dice): Partial<Resident> {
  const twoDigits = (number: number) => String(number).padStart(2, '0')
  // Up to the 28th, every day exists in every month. Someone of 38 is born in 1987, and by the end
  // of 2025 has had that year's birthday, which is the day on which the labels measure age.
  const [year, month, day] = [CENSUS - age, twoDigits(between(1, 12)), twoDigits(between(1, 28))]
  // The third digit tells the sex: odd for men, even for women. Region, date and these three make
  // the 17 digits that stand before the check digit.
  const order = digits(2) + pick(gender === 1 ? '13579' : '02468')
  return {
    gender,
    birthday: `${year}-${month}-${day}T00:00:00`,
    // a few have not shown their card yet
    idNumber: once(50) ? '' : idNumberOf(`${REGION}${year}${month}${day}${order}`),
    national: once(12) ? pick(['回族', '满族', '壮族', '苗族', '土家族', '畲族', '蒙古族', '朝鲜族']) : '汉族',
    tel: age < 14 || once(25) ? '' : telOf(between(1, 10 ** 6)),
  }
}

/**
 * Indexed by `placeOfDomicileStatus`; where the text is empty, for 0 and 1, the home address is
 * used instead.
 */
const domiciles = ['', '', 'Birchley市Larkmead街道', 'Cobbwell市北苑街道', '外省Harrowby市']

function residence(address: string, { pick, between, once }: Dice): Partial<Resident> {
  // Repeated entries are weights: 1 fills six of twelve places and so comes up half the time.
  const placeOfDomicileStatus = pick([0, 1, 1, 1, 1, 1, 1, 2, 2, 3, 3, 4])
  const residentialType = pick([1, 1, 1, 1, 1, 1, 1, 1, 10, 11, 12])
  return {
    placeOfDomicileStatus,
    placeOfDomicile: domiciles[placeOfDomicileStatus] || address,
    residentialType,
    newLiveType: once(3) ? between(0, 11) : 1,
    temperatureDetection: pick([0, 0, 0, 2, 2, 1]),
    ...residentialType === 10 && { province: '外省', city: 'Harrowby市', flowRegion: '开发区' },
    ...residentialType === 11 && { liveDate: daysAgo(between(30, 2000)) },
  }
}

/**
 * Must rise by age, because the first match counts: a child of 12 is past 7 but under 13 and gets
 * 9. From 19 on nothing matches, and the level is drawn.
 */
const schools: [underAge: number, educationLevel: number][] = [[7, 10], [13, 9], [16, 8], [19, 7]]
const works = ['晴湖中学', 'Birchley市人民医院', '宏达机械厂', '惠民超市', '公交公司', '个体经营', '清源物业', '云帆软件公司']
const positions = ['教师', '护士', '工程师', '店长', '司机', '会计', '部门经理', '']
const comments = ['行动不便,请上门', '白天上班,晚上联系', '听力不好,请敲门大声些', '养犬一只', '子女在外地']

function circumstances(age: number, isMarried: boolean, { pick, between, once }: Dice): Partial<Resident> {
  // From 22 to 60, three in four have work; outside these ages the dice are not thrown.
  const isWorking = age > 21 && age < 61 && !once(4)
  // For the marital status the order of the tests matters: under 24 it is 2 even for a partner,
  // and the 3 for people over 65 is reached only by those who are not married.
  return {
    educationLevel: schools.find(([underAge]) => age < underAge)?.[1] ?? pick([0, 1, 2, 3, 3, 3, 4, 4, 5, 6, 7, 8, 9, 11]),
    maritalStatus: age < 24 ? 2 : isMarried ? pick([1, 1, 1, 1, 1, 5]) : age > 65 ? 3 : pick([0, 2, 2, 4]),
    politicalStatus: age > 20 ? pick([0, 1, 1, 1, 1, 1, 2]) : 1,
    workUnits: isWorking ? pick(works) : '',
    position: isWorking ? pick(positions) : '',
    comment: once(8) ? pick(comments) : '',
    // some have never been checked, many not in this month
    lastUpdateTime: once(6) ? undefined : daysAgo(between(0, 90)),
  }
}

const reasons = ['外出务工', '待出租', '随子女居住', '新房未装修', '']

/**
 * Gaps come by position: every sixth house lacks a telephone and every seventh the time since when
 * it is empty, so the first one lacks both.
 */
function vacantHouse(i: number, gridName: string | undefined, dice: Dice): VacantHouseRow {
  return {
    householderName: dice.pick(surnames) + givenName(dice.pick([1, 2]), dice),
    householderTel: i % 6 ? telOf(dice.between(1, 10 ** 6)) : undefined,
    address: addressAt(dice),
    emptyTime: i % 7 ? daysAgo(dice.between(20, 1500)) : undefined,
    comment: dice.pick(reasons),
    gridName,
  }
}
