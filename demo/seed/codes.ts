/** The texts in the codes that the communities have printed. */
export const OPEN_REQUEST = 'civora-request-1'
export const DECIDED_REQUEST = 'civora-request-2'

const reports = ['上半年工作报告', '民意办理情况'].map(Name =>
  ({ Name, PDFImagePath: `/files/civora/reports/${Name}.pdf` }))

export const printedCodes = [
  { name: '网格员的导出申请(待授权)', text: OPEN_REQUEST },
  { name: '网格员的移除申请(已授权)', text: DECIDED_REQUEST },
  { name: '工作报告', text: JSON.stringify(reports) },
]
