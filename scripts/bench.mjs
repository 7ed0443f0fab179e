// npm run bench: how fast the calendar is, beside the platform's own, in one run on this machine.
import { createServer } from 'vite'

const RUN_MS = 600
const DAYS = Array.from({ length: 366 }, (_, index) => new Date(2024, 0, 1 + index, 12))

const server = await createServer({ server: { middlewareMode: true }, appType: 'custom', logLevel: 'error' })
const load = (file) => server.ssrLoadModule(`/src/${file}`)
const { LunarCalendar } = await load('utils/calendar/lunarCalendar.ts')
const { getDayEvent } = await load('utils/calendar/dayEvents.ts')
const { SimpleBaziCalculator } = await load('utils/calendar/simpleBaziCalculator.ts')

const platform = new Intl.DateTimeFormat('zh-u-ca-chinese', { month: 'long', day: 'numeric' })

/** Calls a second, over as many whole years of days as fit the time. */
function measure(convert) {
  for (const day of DAYS) convert(day)
  const start = performance.now()
  let calls = 0
  while (performance.now() - start < RUN_MS) {
    for (const day of DAYS) convert(day)
    calls += DAYS.length
  }
  return (calls / (performance.now() - start)) * 1000
}

const toLunar = (day) => LunarCalendar.solarToLunar(day.getFullYear(), day.getMonth() + 1, day.getDate())
const lunar = measure(toLunar)
const intl = measure((day) => platform.format(day))
const format = (count) => `${Math.round(count).toLocaleString('en')} a second`

console.log(`Lunar date, own calendar:       ${format(lunar)}`)
console.log(`Lunar date, platform (Intl):    ${format(intl)}  (own: ${(lunar / intl).toFixed(0)} times as fast)`)
console.log(`Festival or solar term:         ${format(measure(getDayEvent))}`)
console.log(`Pillars of a day:               ${format(measure((day) => LunarCalendar.getFullGanzhi(day)))}`)
const toPillars = (day) => SimpleBaziCalculator.calculateBazi(day.getFullYear(), day.getMonth() + 1, day.getDate(), 12)
console.log(`Quick four pillars:             ${format(measure(toPillars))}`)
await server.close()
