import {
  type EarthlyBranch,
  FIVE_ELEMENTS,
  type FiveElement,
  getPillarElements,
  HEAVENLY_STEMS,
  type HeavenlyStem,
  STEM_ELEMENTS,
} from './elements'
import { getLunarZodiac } from './lunarCalendar'
import { calculateDaYun, getDayPillar, getHourPillar, getPillarsOfYearAndMonth, type Pillar } from './pillars'

type SimplePillar = { stem: HeavenlyStem; zhi: EarthlyBranch }

/** The four pillars by clock time, without correction for true solar time. */
export type SimpleBazi = {
  year: string
  month: string
  day: string
  hour: string
  pillars: [year: string, month: string, day: string, hour: string]
  /** The animal of the lunar year. */
  zodiac: string
  details: { year: SimplePillar; month: SimplePillar; day: SimplePillar; hour: SimplePillar }
}

export type SimpleBaziAnalysis = {
  dayMaster: HeavenlyStem
  masterElement: FiveElement
  strength: '强' | '弱'
  elementCounts: Record<FiveElement, number>
  favorableElements: FiveElement[]
  unfavorableElements: FiveElement[]
}

const toSimplePillar = ({ gan, zhi }: Pillar): SimplePillar => ({ stem: gan, zhi })

/** If `hour` is missing, noon is assumed, and year and month follow the date, not the exact time of a solar term. */
function calculateBazi(year: number, month: number, day: number, hour?: number, minute = 0): SimpleBazi {
  const { year: yearPillar, month: monthPillar } = getPillarsOfYearAndMonth({ year, month, day, hour, minute })
  const dayPillar = getDayPillar(year, month, day)
  const hourPillar = getHourPillar(hour ?? 12, HEAVENLY_STEMS.indexOf(dayPillar.gan))
  return {
    year: yearPillar.full,
    month: monthPillar.full,
    day: dayPillar.full,
    hour: hourPillar.full,
    pillars: [yearPillar.full, monthPillar.full, dayPillar.full, hourPillar.full],
    zodiac: getLunarZodiac(year, month, day),
    details: {
      year: toSimplePillar(yearPillar),
      month: toSimplePillar(monthPillar),
      day: toSimplePillar(dayPillar),
      hour: toSimplePillar(hourPillar),
    },
  }
}

function analyzeBazi(bazi: SimpleBazi): SimpleBaziAnalysis {
  const elements = bazi.pillars.map(getPillarElements).flatMap((pillar) => [pillar.stemElement, pillar.branchElement])
  const count = (element: FiveElement) => elements.filter((each) => each === element).length
  const dayMaster = bazi.details.day.stem
  const masterElement = STEM_ELEMENTS[dayMaster]!
  const isStrong = count(masterElement) > 2
  // These are the same for all day elements; `BaziCalculator` derives them from the chart.
  const metalAndWater: FiveElement[] = ['金', '水']
  const woodAndFire: FiveElement[] = ['木', '火']
  return {
    dayMaster,
    masterElement,
    strength: isStrong ? '强' : '弱',
    elementCounts: Object.fromEntries(FIVE_ELEMENTS.map((element) => [element, count(element)])) as Record<
      FiveElement,
      number
    >,
    favorableElements: isStrong ? metalAndWater : woodAndFire,
    unfavorableElements: isStrong ? woodAndFire : metalAndWater,
  }
}

/** A simpler BaZi calculator: uses clock time, and counts elements without weights. */
export const SimpleBaziCalculator = { calculateBazi, analyzeBazi, calculateDaYun }
