import { getCodeList, type CodeTable } from '@/api/collection'
import type { Option } from '@/units/options'

export type CodeTables = Partial<Record<CodeTable, Option[]>>

export async function askCodeTables(): Promise<CodeTables> {
  const { data } = await getCodeList({ Page: 1, PageSize: 1000, Status: 1 })
  const tables = new Map<string, Option[]>()
  for (const { t_name, p_name, p_code } of data) {
    tables.set(t_name, [...tables.get(t_name) ?? [], { text: p_name, value: p_code }])
  }
  return Object.fromEntries(tables)
}
