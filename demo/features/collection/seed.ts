/*
 * Makes the whole neighbourhood of one collector: buildings, their houses, the people and firms in
 * them, and relief tasks. Each step builds on the one before, as houses take the address of their
 * building and relief tasks copy from houses and units. Nearly everything follows from an index,
 * so special cases turn up at fixed places that the tests rely on.
 */
import type { CheckStatus, StoredPhotos } from '../../../src/api/collection'
import { drawing } from '../../files/pictures'
import { idNumberOf } from '../../records/idNumber'
import { nameOf, telOf } from '../../seed/names'
import { newId } from '../../server/ids'
import { codeOf } from './codes'
import type { Building, Collection, House, Person, Unit } from './records'
import { lots, type Lot } from './streets'

const fourStates: CheckStatus[] = [0, 3, 1, 2]
/** Every state comes up among the first four; the others are open. */
const stateAt = (i: number) => fourStates[i] ?? 0

const storedPhotos = (name: string, count: number): StoredPhotos => Object.fromEntries(Array.from({ length: count }, (_, i) =>
  [`img${i + 1}`, `data:image/svg+xml;base64,${Buffer.from(drawing(`${name}-${i}`)).toString('base64')}`]))

const buildingOn = ({ address, name, longitude, latitude }: Lot) => ({
  ld_name: name, bzdz: address + name, x: longitude, y: latitude, build_type: codeOf('建筑类型', '住宅楼'),
  find_flag: 0 as const, find_flag_remark: '',
})

function seedBuildings(): Building[] {
  // Takes lots 2, 5, 8 and so on up to 35, which leaves lots 40 to 44 to the relief tasks. The two
  // verified buildings are those in the handed-in states 1 and 2.
  const buildings = Array.from({ length: 12 }, (_, i): Building =>
    ({ ...buildingOn(lots[2 + i * 3]!), ld_id: newId(), mj_check_status: stateAt(i), isVerified: i === 2 || i === 3 }))
  buildings[0]!.x! -= 0.0004 // some forty metres off its place
  // An open building without position or type, which its collector still has to fill in.
  Object.assign(buildings[4]!, { x: null, y: null, build_type: '' })
  return buildings
}

/** The first building is a large one, and the last has no houses yet. */
function layoutOf(i: number) {
  // 3 * 7 * 3 = 63 houses. Units and relief tasks pick theirs by index from this building, so a
  // smaller layout would shift them.
  if (i === 0) return { staircases: [1, 2, 10], floors: [-1, 1, 2, 3, 4, 5, 6], doors: [1, 2, 3] }
  return { staircases: i === 11 ? [] : [1], floors: i % 2 ? [1] : [1, 2, 3], doors: [1, 2] }
}

function seedHouses({ ld_id, bzdz, isVerified }: Building, i: number): House[] {
  const { staircases, floors, doors } = layoutOf(i)
  return staircases.flatMap(dyh => floors.flatMap(lch => doors.map((door): House => {
    const hs_id = newId()
    // Floor -1, door 1 becomes B101; floor 2, door 3 becomes 203.
    const hsh = `${lch < 0 ? 'B1' : lch}0${door}`
    // Every second door lacks a certificate and gives a reason instead, as `houseForm` demands.
    const hasCertificate = door !== 2
    return {
      hs_id, ld_id, isVerified, dyh, lch, hsh, lddz: bzdz, hs_bzdz: `${bzdz}${dyh}单元${hsh}室`, hs_code: `HS${hs_id}`,
      hs_user_type: codeOf('房屋用途', lch < 0 ? '仓储' : lch === 1 ? '商用' : '居住'),
      bdc_flag: hasCertificate ? 1 : 0,
      bdc: hasCertificate ? `不动产权第${hs_id}号` : '',
      no_bdc_reason: hasCertificate ? '' : codeOf('无不动产原因', '正在办理'),
      empty_flag: lch < 0 ? 1 : 0,
      empty_reason: lch < 0 ? '地下储藏室，暂未使用' : '',
      ...storedPhotos(bzdz + dyh + hsh, lch === 1 ? [1, 3, 0][door - 1]! : 0),
    }
  })))
}

/** Among each five there is an identity number of 15 digits, a passport, and somebody without a phone. */
function personNumbered(number: number): Omit<Person, 'id' | 'hs_id'> {
  // Months run from 01 to 09 and days from 10 to 19, so the date is valid for every number: 3
  // gives 1971-04-13.
  const csrq = `${1950 + number * 7 % 50}-0${1 + number % 9}-1${number % 10}`
  // Seventeen digits: six, the eight of the birthday, and three that tell people apart. For number
  // 3 they end in 104.
  const digits = `990102${csrq.replaceAll('-', '')}${101 + number}`
  const person = {
    xm: nameOf(number), sjhm: telOf(number + 1), zjlx: codeOf('证件类型', '居民身份证'), gmsfhm: idNumberOf(digits),
    xb: number % 2 ? '女' as const : '男' as const, csrq, gj: '中国', jg: 1 + number % 5, mz: codeOf('名族', '汉族'),
    whcd: 1 + number % 6, rklx: codeOf('人口类型', '户籍人口'), jzlx: '0',
  }
  // Picked by the remainder of 5. The second entry leaves out the century of the birthday, so 17
  // digits become 15. Remainder 4 finds no entry, and spreading undefined adds nothing.
  const peculiarities = [
    {},
    { gmsfhm: digits.slice(0, 6) + digits.slice(8) },
    { zjlx: codeOf('证件类型', '护照'), gmsfhm: `E${digits.slice(9)}`, rklx: codeOf('人口类型', '境外人员'), jzlx: '1' },
    { sjhm: '' },
  ]
  return { ...person, ...peculiarities[number % 5] }
}

const firms = [
  ['晴川便民超市', '日用百货、预包装食品零售'], ['清源理发店', '理发服务'], ['安康大药房有限公司', '药品、医疗器械零售'],
  ['学府文具商行', '文具、办公用品零售'], ['好邻居家政服务有限公司', '家政、保洁服务'], ['四季鲜果店', '新鲜水果零售'],
] as const

/** One in each of the first shops; the first firm also uses the cellar. */
function seedUnits(houses: House[]): Unit[] {
  // Without 103, each of the first building's three staircases offers 101 and 102: six shops for
  // the six firms.
  const shops = houses.filter(({ lch, hsh }) => lch === 1 && hsh !== '103')
  return firms.map(([jgmc, jyfw], i) => {
    const isCompany = jgmc.endsWith('公司')
    const record = {
      id: newId(), tyshxydm: `91990102MA0000${1001 + i}`, jgmc, zrrxm: nameOf(400 + i), clrq: `${2012 + i}-03-18`,
      hzrq: `${2018 + i}-06-05`, jyzt: '存续', djjgmc: 'Birchley市市场监督管理局', dwlx: codeOf('单位类型', isCompany ? '企业' : '个体工商户'),
      qylx: isCompany ? '有限责任公司' : '个体经营', zcdz: shops[i]!.hs_bzdz, zczj: isCompany ? '50万元' : '', jyfw, remark: '',
    }
    return { record, home: shops[i], linked: new Set(i === 0 ? [houses[0]!] : []) }
  })
}

/** What is handed in has its result; open tasks lack it. */
function seedRelief(houses: House[], units: Unit[]): Collection['relief'] {
  // `id` and the state come after the spread, so a task copied from a house gets its own and the
  // house stays as it is.
  const tasks = <Task>(count: number, taskAt: (i: number, isDone: boolean) => Task) => Array.from({ length: count }, (_, i) =>
    ({ ...taskAt(i, [1, 2].includes(stateAt(i))), id: newId(), mj_check_status: stateAt(i) }))
  const corrected = codeOf('救济状态', '已更正')

  return {
    Ld: tasks(5, (i, isDone) => ({
      ...buildingOn(lots[40 + i]!), gz_type: isDone ? codeOf('构筑物类型', '非构筑物') : '', ...storedPhotos(`building-${i}`, i % 3),
    })),
    Hs: tasks(12, i => houses[24 + i]!),
    Dw: tasks(4, (i, isDone) => {
      // Starts at the second firm, so the one that also uses the cellar has no relief task.
      const { jgmc, tyshxydm, zcdz } = units[i + 1]!.record
      return { jgmc, tyshxydm, zcdz, bzdz: zcdz, jj_result: isDone ? corrected : '' }
    }),
    Rk: tasks(5, (i, isDone) => {
      // Houses 48 to 52 are 201 to 302 in staircase 10. Person numbers from 500 stay clear of the
      // residents' numbers.
      const { hs_bzdz } = houses[48 + i]!
      return {
        ...personNumbered(500 + i), hs_bzdz, hjdz: hs_bzdz, zjdz: hs_bzdz, xzdz: hs_bzdz,
        jj_reason: isDone ? corrected : '', move_reason: isDone ? '无' : '', change_hs_id: isDone ? '无' : '',
      }
    }),
  }
}

/** Every collector gets the same neighbourhood, under ids of their own. */
export function seedCollection(): Collection {
  const buildings = seedBuildings()
  const houses = buildings.flatMap((building, i) => seedHouses(building, i))
  // Runs on across all houses, so that no two residents share a number.
  let number = 0
  // Houses above the ground floor take turns with four, two and no people; `i` counts only those
  // houses.
  const people = houses.filter(({ lch }) => Number(lch) > 1).flatMap(({ hs_id }, i) =>
    Array.from({ length: [4, 2, 0][i % 3]! }, () => ({ ...personNumbered(number++), id: newId(), hs_id })))
  const units = seedUnits(houses)
  const relief = seedRelief(houses, units)
  // `photoPaths` starts empty: the seeded photos were never uploaded, so they have no path to
  // remember.
  return { buildings, houses, people, units, relief, photoPaths: new Map() }
}
