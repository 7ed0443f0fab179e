import { getSolarTermOfBirth } from '@/utils/calendar/pillars'
import { ZiWeiCalculator } from '@/utils/calendar/ziweiCalculator'
import { formatDay } from '@/utils/days'
import { computePillars } from '../profile/birthChart'
import { formatLunarBirthday, resolveChartLongitude } from '../profile/birthFacts'
import { computeSolarBirth, readBirthClock } from '../profile/birthMoment'
import type { ChartBirth } from '../profile/samplePerson'
import { describeBirthTime } from './wording'

/** Computed facts of a birth. Prompts contain them, as models make mistakes when they compute a chart themselves. */
export type ChartFacts = {
  /** Date and time of birth in true solar time. */
  solarDate: string
  solarTime: string
  lunarDate: string
  /** The solar term at birth. */
  solarTerm: string
  /** Year, month, day and hour. */
  pillars: readonly string[]
  /** The branch of the life palace. */
  lifeBranch: string
}

export function getChartFacts(birth: ChartBirth): ChartFacts | undefined {
  const solar = computeSolarBirth(birth)
  const chart = computePillars(birth)
  if (!solar || !chart) return undefined
  const { year, month, day, hour, minute, formattedTime } = solar
  const solarDate = formatDay({ year, month, day })
  return {
    solarDate,
    solarTime: formattedTime,
    lunarDate: formatLunarBirthday(solarDate) ?? '',
    // The clock is known, as the solar time was computed from it.
    solarTerm: getSolarTermOfBirth(readBirthClock(birth)!, resolveChartLongitude(birth)),
    pillars: chart.pillars,
    // For palaces, `ganzhi` contains only the branch.
    lifeBranch: ZiWeiCalculator.calculateZiWei(year, month, day, hour, minute).mingGong.ganzhi,
  }
}

/** 己巳年 丁丑月 … */
export const describePillars = ({ pillars }: ChartFacts) =>
  pillars.map((pillar, index) => `${pillar}${'年月日时'.charAt(index)}`).join(' ')

/** The longitude of the birthplace; if it is unknown, a note with the one used instead. */
export const describeLongitude = (birth: ChartBirth) =>
  birth.birthPlace.longitude ?? `未提供，按 ${resolveChartLongitude(birth)} 计`

/** The lines about the birth in the prompts for Chinese charts. */
export const describeChartFacts = (facts: ChartFacts, birth: ChartBirth, purpose: '排盘' | '推演') =>
  `- 用户出生时间（标准时间）：${describeBirthTime(birth.birthTime)}
- 经校正的真太阳时：${facts.solarTime} (请务必使用此时间进行${purpose})
- 校正后的公历日期：${facts.solarDate}
- 校正后的农历日期：${facts.lunarDate}
- 四柱：${describePillars(facts)}`

export const USE_CORRECTED_FACTS =
  '上面的日期、时间与四柱都已校正，直接采用，不要再作校正。23:00 起日柱不变，时柱用次日的天干。'
