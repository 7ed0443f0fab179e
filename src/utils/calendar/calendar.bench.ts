import { addDays, noonOf } from '../days'
import { getLunarMonthDay } from './dayEvents'
import { LunarCalendar } from './lunarCalendar'

const DAYS = Array.from({ length: 366 }, (_, index) => addDays({ year: 2024, month: 1, day: 1 }, index))
const DATES = DAYS.map(noonOf)

const platform = new Intl.DateTimeFormat('zh-u-ca-chinese', { month: 'long', day: 'numeric' })

/** Each run converts all 366 days of 2024. The baseline is the Chinese calendar of `Intl`. */
export const benchmarks = {
  'lunar month and day of a date': {
    operations: DATES.length,
    run: () => DATES.forEach(getLunarMonthDay),
    baseline: () => {
      for (const date of DATES) platform.formatToParts(date)
    },
  },
  'stem-branch names of a date': {
    operations: DATES.length,
    run: () => DATES.forEach(LunarCalendar.getFullGanzhi),
  },
}
