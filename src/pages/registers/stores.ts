/*
 * Describes what a store's card, detail and photos show, as data that a page can render without
 * knowing the edition. Each layout turns a record into values by their labels, and the table at
 * the end assigns a layout to every edition. The labels are the object keys themselves, so their
 * order in the code is the order on the screen.
 */
import type { StoreEmployee, StoreRecord } from '@/api/registers'
import type { Edition } from '@/units/edition'

/** Values by their labels, in the order in which they are shown. */
type Lines = Record<string, string | undefined>

interface Layout {
  card(store: StoreRecord): Lines
  /** The list's row tells only a part; the rest is asked for. */
  hasOwnDetail: boolean
  /** One block after the other. */
  detail(store: StoreRecord): Lines[]
  /** Server paths by their headings. */
  photos(store: StoreRecord): Record<string, string[] | undefined>
}

/**
 * A record without the flag reads 否, the same as one where it is false.
 */
const emphasis = ({ isEmphasis }: StoreRecord) => isEmphasis ? '是' : '否'

const rentedShop: Layout = {
  card: store => ({
    承租人姓名: store.name,
    联系方式: store.tel,
    经营地址: store.address,
    重点管理: emphasis(store),
    所属网格: store.gridName,
  }),
  hasOwnDetail: false,
  // A single block, which needs nothing beyond the record at hand. The end of the contract is cut
  // to its first ten characters, so 2024-05-01T00:00:00 would show as 2024-05-01.
  detail: store => [{
    门店名称: store.storeName,
    承租人姓名: store.name,
    承租人身份证: store.idNumber,
    承租人联系方式: store.tel,
    经营地址: store.address,
    营业执照代码: store.businessLicense,
    出租人姓名: store.lessorName,
    出租人电话: store.lessorTel,
    合同有效时间: store.validityContract,
    合同到期时间: store.contractExpirationDate?.slice(0, 10),
    重点管理: emphasis(store),
    所属网格: store.gridName,
    点位类型: store.pointType,
    责任单位: store.dutyUnit,
    门面备注: store.comment,
  }],
  photos: store => ({
    身份证: store.idCardImagePath,
    营业执照: store.businessLicenseImagePath,
    租住合同: store.contractImagePath,
    缴费记录: store.paymentRecordImagePath,
    门店全景: store.storesPanoramicImagePath,
  }),
}

/**
 * A Map compares without converting: the number 1 gives 企业, while the text '1' or a missing value
 * ends in 暂无.
 */
const EnterpriseType = new Map<unknown, string>([[1, '企业'], [2, '事业单位']])
const kindOf = ({ enterpriseType }: StoreRecord) => EnterpriseType.get(enterpriseType) ?? '暂无'

/**
 * Uses || so that an empty string also becomes 暂无, which ?? would let through.
 */
const employee = ({ name, idNumber, placeOfDomicile, tel }: StoreEmployee): Lines => ({
  从业人员姓名: name || '暂无',
  身份证号: idNumber || '暂无',
  户籍地址: placeOfDomicile || '暂无',
  联系方式: tel || '暂无',
})

const enterprise: Layout = {
  card: store => ({ 经营地址: store.address, 企业类型: kindOf(store), 所属网格: store.gridName }),
  hasOwnDetail: true,
  // The store comes first, then one block for each employee. Without employeeModels only the
  // store's block is left.
  detail: store => [{
    所属网格: store.gridName,
    门店名称: store.storeName,
    详细地址: store.address,
    企业类型: kindOf(store),
    统一纳税人编号: store.registrationNumber,
    法人: store.legalPerson,
  }, ...(store.employeeModels ?? []).map(employee)],
  photos: store => ({
    门店照片: store.storesPanoramicImagePath,
    门牌照片: store.houseNumberPhotoImagePath,
    营业执照: store.businessLicenseImagePath,
  }),
}

export const storeLayouts: Record<Edition, Layout> = { v1: rentedShop, v2: enterprise, v3: rentedShop, v4: rentedShop }
