import type { SevenGovernorsReading } from '@/services/prompts/sevenGovernors'
import type { WealthReading, WealthTips } from '@/services/prompts/wealth'
import { findBranch } from '../sevenGovernors/branches'
import { BRANCH_WEALTH_DIRECTIONS, BRANCH_WEALTH_SCORES, ELEMENT_WEALTH_HOURS } from './wealthTables'

const DEFAULT_PALACE_DESCRIPTION = '财帛宫气质平稳，有守财之道'
const DEFAULT_WEALTH_SCORE = 85
const EXCERPT_LENGTH = 80

export const describeWealthPalace = (palace: { description: string } | undefined) =>
  palace?.description || DEFAULT_PALACE_DESCRIPTION

export function getLifePalaceWealth({ chart: { mingGong } }: SevenGovernorsReading) {
  const branch = findBranch(mingGong) ?? ''
  const direction = BRANCH_WEALTH_DIRECTIONS[branch] ?? BRANCH_WEALTH_DIRECTIONS.午!
  return {
    direction,
    wealthScore: BRANCH_WEALTH_SCORES[branch] ?? DEFAULT_WEALTH_SCORE,
    bestTime: ELEMENT_WEALTH_HOURS[direction.element],
  }
}

export function rateWealth(score: number) {
  if (score >= 90) return '★★★★★'
  return score >= 85 ? '★★★★☆' : '★★★☆☆'
}

type AnalysisBasis = { reading: SevenGovernorsReading; palaceDescription: string; year: number }

const excerpt = (text: string) => text && `${text.slice(0, EXCERPT_LENGTH)}...`

/** Fills in texts that the AI answer lacks, from the chart or with a general one. `zhengyu` can still be empty. */
export const fillAnalysis = (
  analysis: WealthReading['analysis'] | undefined,
  { reading, palaceDescription, year }: AnalysisBasis,
) => ({
  zhengyu: analysis?.zhengyu || excerpt(reading.analysis.wealth),
  ziwei: analysis?.ziwei || palaceDescription,
  liuNian: analysis?.liuNian || `${year}年财运逐步上升，把握动中求财之机`,
})

const DEFAULT_TIPS: WealthTips = {
  color: '金色代表财富聚集，白色代表金气纯净。',
  item: '推荐：金属材质或白水晶。放置在办公桌左手边。',
  action: '多往西北方向活动，或寻找来自西北方的合作伙伴。',
  money: '钱包颜色：黑色、深蓝、金色为佳。保持钱包整洁。',
  plant: '推荐：发财树、金钱树。保持植物生机勃勃。',
}

export const fillTip = (tips: WealthTips | undefined, name: keyof WealthTips) => tips?.[name] || DEFAULT_TIPS[name]
