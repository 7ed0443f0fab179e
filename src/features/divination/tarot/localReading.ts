/** The reading without AI: the texts of the cards, and notes on all of them together. */

import type { KnownPerson } from '@/services/profile/samplePerson'
import { countOccurrences } from '@/utils/lists'
import {
  type DrawnCard,
  getCardAdvice,
  getCardCore,
  getCardKeywords,
  ORIENTATION_NAMES,
  TAROT_SPREADS,
  type TarotSpreadId,
} from './deck'

/** Notes on all cards together, such as many reversed ones or repeated numbers. */
export function analyzeTarotCombination(drawn: readonly DrawnCard[]): string[] {
  const half = Math.ceil(drawn.length / 2)
  const minors = drawn.flatMap(({ card }) => (card.arcana === 'minor' ? [card] : []))
  const majorCount = drawn.length - minors.length
  const reversedCount = drawn.filter(({ orientation }) => orientation === 'reversed').length
  const notes: string[] = []
  if (majorCount >= half) notes.push('大阿卡纳占比偏高：主题更偏向人生阶段与关键转折，而非琐碎细节。')
  if (reversedCount >= half) notes.push('逆位偏多：能量可能在“内化/受阻/需要调整”的阶段，先做校准再冲刺更稳。')

  // Sorting is stable: of equally frequent suits, the one that was drawn first wins.
  const [leading] = [...countOccurrences(minors.map(({ suitCN }) => suitCN))].sort(([, a], [, b]) => b - a)
  if (leading && leading[1] >= Math.ceil(minors.length / 2))
    notes.push(
      `小阿卡纳中“${leading[0]}”偏多：此事更受其主题驱动（权杖=行动/灵感，圣杯=情感/关系，宝剑=思维/冲突，星币=现实/资源）。`,
    )

  const repeated = [...countOccurrences(minors.map(({ number }) => number))]
    .filter(([, count]) => count > 1)
    .sort(([a], [b]) => a - b)
    .map(([number, count]) => `${number}×${count}`)
  if (repeated.length > 0)
    notes.push(`出现重复数字：${repeated.join('，')}。同一主题正在被反复强调，建议抓住关键点集中突破。`)

  return notes.length > 0 ? notes : ['组合信息较为均衡：以每张牌位的具体提示为主，循序推进即可。']
}

export function buildOfflineTarotReading(
  person: KnownPerson,
  spreadId: TarotSpreadId,
  question: string,
  drawn: readonly DrawnCard[],
): string {
  const notes = analyzeTarotCombination(drawn)
  if (spreadId === 'three') return describeTimeline(drawn, notes)
  const personFacts = [person.zodiac, person.mbti && `MBTI ${person.mbti}`].filter(Boolean)
  return [
    `${TAROT_SPREADS[spreadId].name}解读`,
    ...(personFacts.length > 0 ? [`用户画像：${personFacts.join('，')}。`] : []),
    ...(question ? [`问题：${question}`] : []),
    '',
    '牌位解读：',
    ...drawn.flatMap(({ card, orientation, positionName }, index) => [
      `${index + 1}. ${positionName}：${card.name}（${ORIENTATION_NAMES[orientation]}）`,
      `关键词：${getCardKeywords(card, orientation).join('、')}`,
      `含义：${getCardCore(card, orientation)}`,
      `建议：${getCardAdvice(card, orientation)}`,
      '',
    ]),
    '组合影响：',
    ...notes.map((note) => `- ${note}`),
  ].join('\n')
}

function describeTimeline(drawn: readonly DrawnCard[], notes: readonly string[]): string {
  const future = drawn[2]!
  return [
    ...drawn.map(
      ({ card, orientation }) => `${card.name}${ORIENTATION_NAMES[orientation]}：${getCardCore(card, orientation)}`,
    ),
    '',
    notes.join(' '),
    `未来趋势由${future.card.name}引导，${future.orientation === 'upright' ? '能量顺畅' : '需调整方向'}。建议结合过去与现在的经验，把握即将到来的转变。`,
    '建议保持开放心态，主动适应变化，用积极态度应对挑战。',
  ].join('\n')
}
