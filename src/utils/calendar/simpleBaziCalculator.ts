import { type BaziChart, calculateBazi as calculateChart } from './baziChart'
import {
  type EarthlyBranch,
  FIVE_ELEMENTS,
  type FiveElement,
  getPillarElements,
  type HeavenlyStem,
  STEM_ELEMENTS,
} from './elements'
import { calculateDaYun, type Pillar } from './pillars'

type SimplePillar = { stem: HeavenlyStem; zhi: EarthlyBranch }

/** A `BaziChart` by clock time, whose `details` say `stem` instead of `gan`. */
export type SimpleBazi = Pick<BaziChart, 'year' | 'month' | 'day' | 'hour' | 'pillars' | 'zodiac'> & {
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

function calculateBazi(year: number, month: number, day: number, hour?: number, minute?: number): SimpleBazi {
  const { details, shichen, ...chart } = calculateChart(year, month, day, hour, minute)
  return {
    ...chart,
    details: {
      year: toSimplePillar(details.year),
      month: toSimplePillar(details.month),
      day: toSimplePillar(details.day),
      hour: toSimplePillar(details.hour),
    },
  }
}

function analyzeBazi(bazi: SimpleBazi): SimpleBaziAnalysis {
  const elements = bazi.pillars.map(getPillarElements).flatMap((pillar) => [pillar.stemElement, pillar.branchElement])
  const count = (element: FiveElement) => elements.filter((each) => each === element).length
  const dayMaster = bazi.details.day.stem
  const masterElement = STEM_ELEMENTS[dayMaster]!
  // The favourable elements depend only on the strength of the day element, not on the element itself.
  const isStrong = count(masterElement) > 2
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
