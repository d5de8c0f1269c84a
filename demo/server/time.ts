import dayjs from 'dayjs'

// in milliseconds
export const MINUTE = 60_000
export const HOUR = 60 * MINUTE

/** A time as answers carry it: local, to the second, without a zone. */
export const serverTime = (time = new Date()) => dayjs(time).format('YYYY-MM-DDTHH:mm:ss')

/** This time, or the present while it is still to come. */
export const soFar = (time: string, present = serverTime()) => time < present ? time : present

/** In the morning, so many days before today; after today, when negative. Early today, the hour that has just begun. */
export function daysAgo(days: number) {
  const morning = dayjs().subtract(days, 'day').format('YYYY-MM-DDT09:30:00')
  return days < 0 ? morning : soFar(morning, dayjs().format('YYYY-MM-DDTHH:00:00'))
}

export const today = () => serverTime().slice(0, 10)

/** YYYY-MM */
export const thisMonth = () => today().slice(0, 7)
