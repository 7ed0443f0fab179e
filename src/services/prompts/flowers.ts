import { type InferOutput, object } from 'valibot'
import type { KnownPerson } from '../profile/samplePerson'
import { LooseTextOrEmpty, NonEmptyText, Text, texts, unlessEmpty } from './answerFields'
import { askAndParse, parseJsonAs } from './answers'

// --- the card for a mood --------------------------------------------------------------------------------------------

type HealingFlower = { name: string; englishName: string; color: string }

export type FlowerHealingRequest = KnownPerson & {
  mood: string
  flower: HealingFlower
  chakraSummary: string
  chakraNames: readonly string[]
  /** Flowers that were recently shown for the same mood. */
  earlierFlowers: readonly string[]
}

const FlowerWordsSchema = object({
  flowerLanguage: unlessEmpty(Text),
  healingMessage: unlessEmpty(Text),
  energyTags: texts(),
  color: unlessEmpty(Text),
})
export type FlowerWords = InferOutput<typeof FlowerWordsSchema>

/** The text of a flower card for the user's mood; `null` if there is no valid answer. */
export const generateFlowerWords = (request: FlowerHealingRequest): Promise<FlowerWords | null> =>
  askAndParse({ prompt: buildFlowerHealingPrompt(request), label: 'Generation failed' }, parseJsonAs(FlowerWordsSchema))

/** Imported profiles may have the sign without 座. */
const nameSign = (zodiac: string | undefined) => `${zodiac ? zodiac.replace(/座$/, '') : '未知'}座`

export function buildFlowerHealingPrompt(request: FlowerHealingRequest) {
  const { mood, flower, zodiac, mbti, chakraSummary, chakraNames, earlierFlowers } = request
  const example = {
    name: flower.name,
    englishName: flower.englishName,
    flowerLanguage: '沉默的爱',
    healingMessage: '你的光芒无需向谁证明...',
    energyTags: ['自信', '阳光', '行动力'],
    color: flower.color,
  }
  return `你是一位精通花卉疗愈与能量平衡的灵性导师。
请基于用户状态，围绕给定花朵输出“今日花语疗愈卡”。

【用户信息】
- 当前心情：${mood}
- 脉轮状态：${chakraSummary || '未知'}
- 基础资料：${nameSign(zodiac)}, ${mbti || '未知'}
- 主要照护脉轮：${chakraNames.join('、') || '未识别'}
- 给定花朵：${flower.name} (${flower.englishName})
- 近期同心情已出现花：${earlierFlowers.join('、') || '无'}

【要求】
1. 花名和英文名保持不变，只按用户此刻的状态改写花语与疗愈寄语。
2. 写一段温暖、有疗愈感的“能量寄语”，约 50 字。
3. 给出 3 个能量标签，例如：#清理负荷 #提升自信。
4. 如果这朵花近期已为同样的心情出现过，寄语换一个疗愈角度。
5. 以严格的 JSON 回答，不要 Markdown 代码块。

【JSON 格式示例】
${JSON.stringify(example, null, 2)}`
}

// --- the flower of the day ------------------------------------------------------------------------------------------

export type DailyFlowerCard = {
  flower: string
  flowerLanguage: string
  luckyColor: string
  luckyColorHex: string
  tip: string
  energyTags: string[]
}

export type DailyFlowerFacts = {
  day: string
  zodiac: string
  elementName: string
  elementDescription: string
  score: number
}

const MAX_TAGS = 3

const DailyFlowerWordsSchema = object({
  flower: NonEmptyText,
  flowerLanguage: LooseTextOrEmpty,
  tip: LooseTextOrEmpty,
  energyTags: texts(MAX_TAGS),
})

/** Rewrites the text of the daily card, but not its flower and colour; `null` if there is no valid answer. */
export const refineDailyFlowerWithAI = (
  facts: DailyFlowerFacts,
  card: DailyFlowerCard,
): Promise<DailyFlowerCard | null> =>
  askAndParse({ prompt: buildDailyFlowerPrompt(facts, card), label: 'Daily flower AI refresh failed:' }, (answer) => {
    const words = parseJsonAs(DailyFlowerWordsSchema)(answer)
    if (words?.flower !== card.flower) return null
    return {
      ...card,
      flowerLanguage: words.flowerLanguage || card.flowerLanguage,
      tip: words.tip || card.tip,
      energyTags: words.energyTags.length > 0 ? words.energyTags : card.energyTags,
    }
  })

function buildDailyFlowerPrompt(facts: DailyFlowerFacts, card: DailyFlowerCard) {
  const { flower, luckyColor, luckyColorHex } = card
  const template = {
    flower,
    flowerLanguage: 'string',
    luckyColor,
    luckyColorHex,
    tip: 'string',
    energyTags: ['#标签1', '#标签2', '#标签3'],
  }
  return `你是花语疗愈顾问。请在不改变花名的前提下，优化“今日花语卡”文案。
日期：${facts.day}
星座：${facts.zodiac || '未知'}
五行：${facts.elementName}（${facts.elementDescription}）
运势评分：${facts.score}
固定花名：${flower}
固定幸运色：${luckyColor} (${luckyColorHex})

要求：
1) flower 必须保持为“${flower}”。
2) luckyColor 与 luckyColorHex 不得改动。
3) flowerLanguage 写 8 到 20 字，tip 写 18 到 40 字，energyTags 给 3 个带 # 的标签。
4) 仅输出 JSON，不要 markdown。

JSON:
${JSON.stringify(template, null, 2)}`
}
