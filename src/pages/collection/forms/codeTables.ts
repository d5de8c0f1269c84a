/*
 * Fetches the whole code list and sorts it into one list of options per table name.
 */
import { getCodeList, type CodeTable } from '@/api/collection'
import { wholeList } from '@/api/records'
import type { Option } from '@/units/options'

export type CodeTables = Partial<Record<CodeTable, Option[]>>

export async function askCodeTables(): Promise<CodeTables> {
  const codes = await wholeList(paging => getCodeList({ ...paging, Status: 1 }), 1000)
  const tables = new Map<string, Option[]>()
  for (const { t_name, p_name, p_code } of codes) {
    // Options keep the order in which the server gave them; a table without codes has no entry at
    // all.
    tables.set(t_name, [...tables.get(t_name) ?? [], { text: p_name, value: p_code }])
  }
  return Object.fromEntries(tables)
}
