/*
 * Derives 25 demo stores from a list of names. Each value follows from the position in that list,
 * mostly through remainders, so that the cases are spread over the list. Common fields are set
 * first, then those of either an enterprise or a rented shop are laid over them.
 */
import type { StoreEmployee } from '../../../src/api/registers'
import { idNumberOf } from '../../records/idNumber'
import { photosOf } from '../../seed/desk'
import { nameOf, telOf } from '../../seed/names'
import type { Grid } from '../../seed/staff'
import { daysAgo } from '../../server/time'
import type { Store } from './stores'

/**
 * Positions 0 to 22 go to the first grid, 23 and 24 to the second, so the community needs two
 * grids.
 */
const FIRST_GRID = 23
const names = [
  '惠民超市', '老王五金店', '阳光幼儿园', '康宁大药房', '巧手裁缝铺', '四季鲜果', '清源理发店', '好味来面馆', '明亮眼镜', '顺达快递驿站',
  '书香文具', '洁净干洗店', '金穗粮油', '安居房产', '望江茶楼', '飞驰车行', '甜心烘焙', '桃园花店', '利民早餐', '宏达家电维修',
  '童趣玩具', '南塘水产', '文昌图文', '湖畔咖啡', '新新便利店',
]

/**
 * Builds 17 digits: 300 gives 99010219650415400. The length holds only while `number` is below
 * 900, as the last part would otherwise grow to four digits.
 */
const idNumber = (number: number) => idNumberOf(`990102${1965 + number % 30}0${1 + number % 9}15${100 + number}`)
/**
 * False for positions 2, 5, 8 and so on. Spreading that `false` adds nothing, so these stores lack
 * the photo fields altogether.
 */
const hasPhotos = (i: number) => i % 3 !== 2

/**
 * Negative days lie ahead: the contract at position 0 ends in 90 days, the one at position 2 in
 * 110, while position 1 ended 20 days ago.
 */
const rentedShop = (i: number): Partial<Store> => ({
  name: nameOf(300 + i),
  idNumber: idNumber(300 + i),
  tel: telOf(300 + i),
  businessLicense: `92990102MA${10_000_000 + i * 4177}`,
  lessorName: nameOf(400 + i),
  lessorTel: telOf(400 + i),
  validityContract: `${1 + i % 3}年`,
  contractExpirationDate: daysAgo(i === 1 ? 20 : -90 - i * 10), // one has run out
  isEmphasis: i % 4 === 0,
  pointType: i % 2 ? '小区底商' : '沿街门面',
  dutyUnit: '街道市场监管所',
  comment: i % 4 ? '' : '每月检查消防设施',
  ...hasPhotos(i) && {
    idCardImagePath: photosOf(`card-${i}`, 2),
    contractImagePath: photosOf(`contract-${i}`),
    paymentRecordImagePath: photosOf(`payment-${i}`, i % 2),
  },
})

const employee = (number: number): StoreEmployee =>
  ({ name: nameOf(number), idNumber: idNumber(number), placeOfDomicile: 'Birchley市Larkmead街道', tel: number % 2 ? '' : telOf(number) })

/**
 * Positions 6, 13 and 20 have no type. The number of employees runs 2, 3, 0, 1; as it stays below
 * four, the step of `i * 4` never gives two employees the same number.
 */
const enterprise = (i: number): Partial<Store> => ({
  enterpriseType: i === 2 ? 2 : i % 7 === 6 ? undefined : 1,
  registrationNumber: `91990102MA${10_000_000 + i * 4177}`,
  legalPerson: nameOf(300 + i),
  employeeModels: Array.from({ length: (i + 2) % 4 }, (_, k) => employee(400 + i * 4 + k)),
  ...hasPhotos(i) && { houseNumberPhotoImagePath: photosOf(`plate-${i}`) },
})

/** Most lie in the first grid. A community keeps them either as enterprises or as rented shops. */
export const seedStores = (grids: Grid[], areEnterprises: boolean) => names.map((storeName, i): Store => {
  const grid = grids[i < FIRST_GRID ? 0 : 1]!
  return {
    id: 501 + i,
    storeName,
    address: `${['清源路', '学府路', '望江路'][i % 3]}${2 + i * 3}号`,
    gridId: grid.id,
    gridName: grid.name,
    ...hasPhotos(i) && { businessLicenseImagePath: photosOf(`licence-${i}`), storesPanoramicImagePath: photosOf(`store-${i}`, 3) },
    ...areEnterprises ? enterprise(i) : rentedShop(i),
  }
})
