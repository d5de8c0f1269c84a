import dayjs from 'dayjs'

// in milliseconds
export const MINUTE = 60_000
export const HOUR = 60 * MINUTE

/** A time as answers carry it: local, to the second, without a zone. */
export const serverTime = (time = new Date()) => dayjs(time).format('YYYY-MM-DDTHH:mm:ss')

/**
 * In the morning, so many days before today; after today, when negative. Early today it is the hour before this one, or
 * midnight: what is seeded has happened.
 */
export function daysAgo(days: number) {
  const now = dayjs()
  const time = days === 0 && now.hour() < 11 ? `0${Math.max(now.hour() - 1, 0)}:00` : '09:30'
  return `${now.subtract(days, 'day').format('YYYY-MM-DD')}T${time}:00`
}

export const today = () => serverTime().slice(0, 10)

/** YYYY-MM */
export const thisMonth = () => today().slice(0, 7)
