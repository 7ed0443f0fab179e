import { addDays, noonOf } from '../days'
import { getLunarMonthDay } from './dayEvents'
import { LunarCalendar } from './lunarCalendar'

const DAYS = Array.from({ length: 366 }, (_, index) => addDays({ year: 2024, month: 1, day: 1 }, index))
const DATES = DAYS.map(noonOf)

const platform = new Intl.DateTimeFormat('zh-u-ca-chinese', { month: 'long', day: 'numeric' })

/** The lunar days and the pillars of a leap year's 366 dates, beside the platform's own Chinese calendar. */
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
