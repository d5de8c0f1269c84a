import dayjs from 'dayjs'

/**
 * Writes a time by a pattern of Y, m, d, H, M and S (small m the month, capital M the minutes); a run of letters gives
 * the number of digits: "YYYY年mm月dd日".
 */
export function dateFormat(pattern: string, date: Date | string | number) {
  const time = dayjs(date)
  const values = {
    Y: time.year(), m: time.month() + 1, d: time.date(), H: time.hour(), M: time.minute(), S: time.second(),
  }
  return Object.entries(values).reduce((text, [letter, value]) =>
    text.replace(new RegExp(`${letter}+`), run => String(value).padStart(run.length, '0')), pattern)
}

/** A server's time for reading: 2024-03-07T08:30:15.123 → 2024-03-07 08:30:15. */
export const myTimeToLocal = (time?: string | null) => time?.replace('T', ' ').slice(0, 19) ?? ''

/** YYYY-MM of the month that lies `distance` months from now, by the phone's calendar. */
export const monthFromNow = (distance: number) => dayjs().add(distance, 'month').format('YYYY-MM')

/** YYYY-MM-DD of this day in another year. */
export const yearsFromNow = (distance: number) => dayjs().add(distance, 'year').format('YYYY-MM-DD')
