import dayjs from 'dayjs'
import { publicBaseUrl } from '@/api/community'
import { GetCurrentSheqv } from './tree'

/** An appraisal cycle in words: one month, or the first and the last. */
export function comCycleTime(start?: string | null, end?: string | null) {
  if (!start || !end) return '暂无周期'
  const [first, last] = [start, end].map(time => `${time.slice(0, 4)}年${time.slice(5, 7)}月`)
  return first === last ? first! : `${first} - ${last}`
}

/** First and last day of the month that lies `distance` months from now. */
export function getMonthStartAndEnd(distance: number): [start: string, end: string] {
  const month = dayjs().add(distance, 'month')
  return [month.startOf('month').format('YYYY-MM-DD'), month.endOf('month').format('YYYY-MM-DD')]
}

/** 0.125 → "13%". Nothing, also nothing out of nothing, is a plain 0. */
export const toPercent = (share: number | string) => Number(share) ? `${Math.round(Number(share) * 100)}%` : 0

/**
 * Removes, in place, the rows that repeat an earlier one: they have all its fields with the same values, and maybe
 * more. An empty field (null) equals nothing.
 */
export function unique<Row extends object>(rows: Row[]): Row[] {
  // The values of the rows that stay, by the fields that they have. Mostly all rows have the same ones.
  const shapes = new Map<string, { fields: string[]; seen: Set<string> }>()
  const valuesOf = (row: Row, fields: string[]) => JSON.stringify(fields.map(field => row[field as keyof Row]))

  for (const row of rows.splice(0)) {
    if ([...shapes.values()].some(({ fields, seen }) => seen.has(valuesOf(row, fields)))) continue
    rows.push(row)
    if (Object.values(row).some(value => value == null)) continue
    const fields = Object.keys(row)
    const shape = shapes.get(fields.join()) ?? { fields, seen: new Set() }
    shape.seen.add(valuesOf(row, fields))
    shapes.set(fields.join(), shape)
  }
  return rows
}

/** The position ("weizhi") of a character that `skipped` others of its kind precede. */
export function weizhi(text: string, character: string, skipped: number) {
  let at = text.indexOf(character)
  for (let i = 0; i < skipped; i++) at = text.indexOf(character, at + 1)
  return at
}

// A stored path such as /a/b/c/d.jpg is shown at an address that ends in d.jpg.

/** People name their files "3#楼" or "50%": such signs mean something else in an address. An encoded path stays as it is. */
const encoded = (name: string) => name.replace(/[#?]|%(?![\da-f]{2})/gi, encodeURIComponent)

const storedName = (path: string) => encoded(path.slice(weizhi(path, '/', 3) + 1))
const serverRoot = () => publicBaseUrl().slice(0, weizhi(publicBaseUrl(), '/', 2))

/** The address of an uploaded file. */
export const visualImage = (path: string) =>
  `${serverRoot()}/image/${GetCurrentSheqv()?.imagePrefix ?? ''}/${storedName(path)}`

/** The address of a picture in an article of the community. */
export const visualcmsImage = (path: string) =>
  `${serverRoot()}/image/${GetCurrentSheqv()?.cmsImagePrefix ?? ''}/${storedName(path)}`

/** The address of a picture in an article of the street office ("jdb"). */
export const visualJDBcmsImage = (path: string) =>
  `${GetCurrentSheqv()?.jdbcmsUrl}/image/${GetCurrentSheqv()?.cmsImagePrefix ?? ''}/${storedName(path)}`
