import dayjs from 'dayjs'

// in milliseconds
export const MINUTE = 60_000
export const HOUR = 60 * MINUTE

/** A time as answers carry it: local, to the second, without a zone. */
export const serverTime = (time = new Date()) => dayjs(time).format('YYYY-MM-DDTHH:mm:ss')

/** In the morning, so many days before today; after today, when negative. */
export const daysAgo = (days: number) => dayjs().subtract(days, 'day').format('YYYY-MM-DDT09:30:00')

export const today = () => serverTime().slice(0, 10)

/** YYYY-MM */
export const thisMonth = () => today().slice(0, 7)
