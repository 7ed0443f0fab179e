import { addDays, type CalendarDay } from '@/utils/days'
import { sum, twoDigits } from '@/utils/numbers'
import { pickByHash, sumCodeUnits } from '@/utils/random'
import {
  averageAspects,
  FORTUNE_ASPECTS,
  type FortuneAspect,
  type HoroscopeRangeSummary,
  type HoroscopeTrendPoint,
} from './horoscopeScores'

/** The names in the weekly report; the charts call the aspects 爱情, 事业, 财富 and 健康. */
const FORTUNE_ASPECT_LABELS: Readonly<Record<FortuneAspect, string>> = {
  love: '情感',
  work: '事业',
  money: '财务',
  health: '健康',
}

const FORTUNE_ASPECT_KEYWORDS: Readonly<Record<FortuneAspect, readonly string[]>> = {
  love: ['社交', '互动', '反馈', '关系修复', '表达'],
  work: ['稳重', '推进', '协作', '执行', '复盘'],
  money: ['预算', '节奏', '机会', '规划', '收支平衡'],
  health: ['作息', '恢复', '放松', '补水', '低压生活'],
}

/** Texts by minimum average, highest first; the first one reached applies. */
type Advice = readonly (readonly [from: number, text: string])[]

const ADVICE = {
  singleLove: [
    [80, '单身的你本周适合主动拓展社交，容易在活动或合作场景里收到积极回应。'],
    [70, '单身的你本周可先从轻社交开始，先建立舒适交流，再考虑进一步推进关系。'],
    [0, '单身的你本周先稳住节奏，避免情绪化沟通，先整理边界感再进入新关系。'],
  ],
  partnerLove: [
    [80, '有伴的你本周关系热度上升，适合安排高质量相处与共同计划。'],
    [70, '有伴的你本周宜多做反馈式沟通，先确认需求再讨论分歧。'],
    [0, '有伴的你本周容易被外部压力影响，建议先降温再沟通，避免把情绪投射给伴侣。'],
  ],
  career: [
    [80, '事业推进力强，适合处理关键任务和节点汇报，合作事项可主动拉齐预期。'],
    [70, '事业整体稳中有进，建议用复盘和清单化执行提升效率，减少返工。'],
    [0, '事业节奏偏慢，合作反馈可能延迟，重要事项建议预留缓冲并做好二次确认。'],
  ],
  study: [
    [75, '学业上适合做结构化梳理与重点突破，先抓高价值模块，效率更高。'],
    [0, '学业上建议回到基础与错题复盘，减少无效消耗，稳步积累更有利。'],
  ],
  health: [
    [75, '健康状态整体可控，保持规律作息与轻运动，注意眼部与肩颈放松。'],
    [0, '健康维度偏弱，需重点避免过度劳累和晚睡，建议安排主动恢复时段。'],
  ],
} satisfies Record<string, Advice>

const advise = (advice: Advice, average: number) => advice.find(([from]) => average >= from)![1]

export function buildWeeklyHoroscopeReport(
  week: readonly HoroscopeTrendPoint[],
  { averageScore, luckyColor, luckyItem }: HoroscopeRangeSummary,
  sign: string,
  displayName: string,
) {
  const averages = averageAspects(week)
  const ranking = FORTUNE_ASPECTS.toSorted((a, b) => averages[b] - averages[a])
  const strongest = ranking[0]!
  const second = ranking[1]!
  const weakest = ranking[3]!
  const signNumber = sumCodeUnits(sign)
  return {
    keywords: [strongest, second, weakest].map((aspect, index) =>
      pickByHash(FORTUNE_ASPECT_KEYWORDS[aspect], signNumber + index),
    ),
    doTag: FORTUNE_ASPECT_LABELS[strongest],
    avoidTag: weakest === 'health' ? '过度劳累' : `过度${FORTUNE_ASPECT_LABELS[weakest]}`,
    luckyNumber: ((averageScore + signNumber) % 9) + 1,
    luckyColor,
    luckyItem,
    singleLove: advise(ADVICE.singleLove, averages.love),
    partnerLove: advise(ADVICE.partnerLove, averages.love),
    career: advise(ADVICE.career, averages.work),
    // Studies have no score of their own.
    study: advise(ADVICE.study, averages.money),
    health: advise(ADVICE.health, averages.health),
    message: `本周对${displayName}说：把注意力放回可控事项，节奏稳定就是好运放大的开始。`,
  }
}

export function buildWeekSummarySentence(week: readonly HoroscopeTrendPoint[], displayName: string) {
  const today = week[0]!
  const moneyAndWork = sum(week.map(({ money, work }) => money + work)) / (2 * week.length)
  // On a tie, the latest day.
  const dayOfLowestHealth = week.reduce((lowest, point) => (point.health <= lowest.health ? point : lowest))
  return [
    `本周${displayName}的能量场呈现${moneyAndWork > 80 ? '高涨' : '平稳'}态势。`,
    // These three consider only today, the other sentences the whole week.
    today.love > 80 && '感情方面有机会遇到心仪对象或关系升温。',
    today.work > 80 && '事业上适合推进重要项目，效率颇高。',
    today.money > 85 && '财运亨通，可能有意外之喜。',
    `建议关注${dayOfLowestHealth.label}前后的身体状态，适度休息。`,
  ]
    .filter(Boolean)
    .join('')
}

/** 12.19~12.25 */
export const formatWeekRangeLabel = (today: CalendarDay) =>
  [today, addDays(today, 6)].map(({ month, day }) => `${twoDigits(month)}.${twoDigits(day)}`).join('~')
