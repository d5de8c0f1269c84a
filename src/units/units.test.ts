/*
 * Checks the date, text and address helpers through one table, whose rows hold a name, a function
 * and its expected result. The functions run inside the test, not while the table is built, so a
 * row can set the clock first and the hook can restore it afterwards. The community stored below
 * supplies the parts of the picture addresses.
 */
import { afterEach, expect, test, vi } from 'vitest'
import type { CommunityRecord } from '@/api/community'
import { storage } from '@/platform/storage'
import { dateFormat, myTimeToLocal } from './date'
import { meant } from './text'
import {
  comCycleTime, getMonthStartAndEnd, toPercent, unique, visualcmsImage, visualImage, visualJDBcmsImage, weizhi,
} from './function'

afterEach(() => vi.useRealTimers())

// The two prefixes differ, so a helper that took the wrong one would show. jdbcmsUrl is used
// whole, which is why /jdbcms stays in the street office's address.
storage.set('shequmessage', {
  baseUrl: 'https://one.example:8443', imagePrefix: 'p', cmsImagePrefix: 'c', jdbcmsUrl: 'https://street.example/jdbcms',
} as CommunityRecord)

/**
 * A time without a zone is read as local, so the day is the same wherever the tests run.
 */
const on = <T>(day: string, work: () => T) => () => {
  vi.useFakeTimers({ now: new Date(`${day}T12:00:00`) })
  return work()
}
/**
 * Months count from 0, so 2 is March. The one-digit parts show the padding: "d" gives 7, "dd"
 * gives 07.
 */
const march = new Date(2024, 2, 7, 8, 5, 9)

// A month before 31 March is clamped to 29 February, so the bounds stay in February. 0.125 becomes
// 12.5 and rounds to 13, while 0 / 0 is NaN and counts as nothing. { a: 1, b: 2 } goes because its
// a repeats the kept { a: 1 }. The slashes of /a/b/c/d.jpg stand at 0, 2, 4 and 6, so the stored
// name starts at 7. In "50%.pdf" no two hex digits follow the sign, so it becomes %25; an existing
// %20 or %25 is left alone.
test.each<[string, () => unknown, unknown]>([
  ['a cycle within a month', () => comCycleTime('2023-05-01T00:00:00', '2023-05-31T23:59:59'), '2023年05月'],
  ['a cycle over a year', () => comCycleTime('2023-05-01', '2024-05-31'), '2023年05月 - 2024年05月'],
  ['no cycle', () => comCycleTime('', '2024-05-31'), '暂无周期'],

  ['last month on a 31st', on('2024-03-31', () => getMonthStartAndEnd(-1)), ['2024-02-01', '2024-02-29']],
  ['next month in December', on('2023-12-05', () => getMonthStartAndEnd(1)), ['2024-01-01', '2024-01-31']],

  ['a date in digits', () => dateFormat('YYYY-mm-dd', march), '2024-03-07'],
  ['a date in words', () => dateFormat('YYYY年m月d日 H:MM:SS', march), '2024年3月7日 8:05:09'],
  ['a server time', () => myTimeToLocal('2024-03-07T08:30:15.123'), '2024-03-07 08:30:15'],
  ['no server time', () => myTimeToLocal(null), ''],

  ['nothing of a whole', () => toPercent(0), 0],
  ['an eighth, rounded up', () => toPercent(0.125), '13%'],
  ['all', () => toPercent(1), '100%'],
  ['nothing out of nothing', () => toPercent(0 / 0), 0],

  ['rows that repeat an earlier one', () => unique<object>([{ a: 1 }, { a: 2 }, { a: 1, b: 2 }, { a: 1 }]), [{ a: 1 }, { a: 2 }]],
  ['rows with fewer fields, or in another order', () => unique<object>([{ a: 1, b: 2 }, { a: 1 }, { b: 2, a: 1 }]), [{ a: 1, b: 2 }, { a: 1 }]],
  ['rows with lists', () => unique([{ a: [1] }, { a: [1] }, { a: [2] }]), [{ a: [1] }, { a: [2] }]],
  ['rows with an empty field', () => unique([{ a: null }, { a: null }]), [{ a: null }, { a: null }]],

  ['the fourth slash', () => weizhi('/a/b/c/d.jpg', '/', 3), 6],
  ['one slash too few', () => weizhi('a/b', '/', 1), -1],

  ['a mobile number from the contacts', () => meant('139 0000 2222'), '13900002222'],
  ['one of an iPhone', () => meant('\u202d+86 139 0000 2222\u202c'), '13900002222'],
  ['one of a list of calls', () => meant('8613900002222'), '13900002222'],
  ['one in full-width digits', () => meant(' １３９－００００－２２２２ '), '13900002222'],
  ['a landline', () => meant(' 0555-2345678 '), '0555-2345678'],
  ['an extension', () => meant('139 0000 2222 转 8'), '139 0000 2222 转 8'],
  ['two numbers', () => meant('13900002222 13900003333'), '13900002222 13900003333'],
  ['a name', () => meant('欧阳 明'), '欧阳 明'],

  ['an uploaded picture', () => visualImage('/a/b/c/d.jpg'), 'https://one.example:8443/image/p/d.jpg'],
  ['a picture in a folder', () => visualImage('/a/b/c/2024/d.jpg'), 'https://one.example:8443/image/p/2024/d.jpg'],
  ['a name with signs of its own', () => visualImage('/a/b/c/3#楼?50%.pdf'), 'https://one.example:8443/image/p/3%23楼%3F50%25.pdf'],
  ['an encoded path', () => visualImage(encodeURI('/a/b/c/楼 50%.pdf')), 'https://one.example:8443/image/p/%E6%A5%BC%2050%25.pdf'],
  ['a picture of an article', () => visualcmsImage('/a/b/c/d.jpg'), 'https://one.example:8443/image/c/d.jpg'],
  ['one of the street office', () => visualJDBcmsImage('/a/b/c/d.jpg'), 'https://street.example/jdbcms/image/c/d.jpg'],
  ['its name with signs of its own', () => visualcmsImage('/a/b/c/3#楼?.jpg'), 'https://one.example:8443/image/c/3%23楼%3F.jpg'],
])('%s', (_, result, expected) => {
  expect(result()).toEqual(expected)
})
