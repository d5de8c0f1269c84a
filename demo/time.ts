const MINUTE = 60_000
const DAY = 24 * 60 * MINUTE

/** A time as answers carry it: local, to the second, without a zone. */
export const serverTime = (time = new Date()) =>
  new Date(Number(time) - time.getTimezoneOffset() * MINUTE).toISOString().slice(0, 19)

/** In the morning, so many days before today; after today, when negative. */
export const daysAgo = (days: number) => `${serverTime(new Date(Date.now() - days * DAY)).slice(0, 10)}T09:30:00`

export const today = () => serverTime().slice(0, 10)
