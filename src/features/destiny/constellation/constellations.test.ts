import { expect, test } from 'vitest'
import { LunarCalendar } from '@/utils/calendar/lunarCalendar'
import { CHINESE_CONSTELLATIONS, findChineseConstellation } from './constellations'

test.each([
  ['1990-05-12', '大梁'],
  ['2000-01-01', '析木'],
  ['1995-02-01', '星纪'],
  ['2020-06-01', '大梁'],
  // The first day of a leap month.
  ['2020-05-23', '降娄'],
])('a birth on %s belongs to %s', (birthday, name) => {
  const [year, month, day] = birthday.split('-').map(Number) as [number, number, number]
  const { lunarMonth, lunarDay } = LunarCalendar.solarToLunar(year, month, day)
  expect(findChineseConstellation(lunarMonth, lunarDay)?.name).toBe(name)
})

test('the constellations cover the lunar year without gaps', () => {
  const days = Array.from({ length: 360 }, (_, index) =>
    findChineseConstellation(Math.floor(index / 30) + 1, (index % 30) + 1),
  )
  const order = days.filter((each, index) => each !== days[index - 1]).map((each) => each?.id)
  // 星纪 spans the lunar new year, so it is both the first and the last.
  expect(order).toEqual([...CHINESE_CONSTELLATIONS.map(({ id }) => id), 'xingji'])
})
