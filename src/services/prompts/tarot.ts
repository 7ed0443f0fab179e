import type { KnownPerson } from '../profile/samplePerson'
import { ask } from './answers'
import { EMERGENCY_INSTRUCTIONS } from './wording'

type CardInSpread = {
  positionName: string
  positionDesc: string
  name: string
  nameEn: string
  /** 正位 (upright) or 逆位 (reversed). */
  orientation: string
  keywords: readonly string[]
  core: string
  advice: string
}

export type TarotQuestion = {
  person: KnownPerson
  spread: { name: string; description: string }
  question: string
  cards: readonly CardInSpread[]
  /** A sentence on the moon of the day. */
  context: string
}

type MoonOfDay = {
  moonSign: { sign: string; element: string; suitableActivity: string; energyLabel: string }
  /** `illumination` is in percent, but `cyclePercent` runs from 0 to 1. */
  moonPhase: { name: string; illumination: number; cyclePercent: number }
  energyScore: number
}

export type MoonQuestion = {
  person: KnownPerson
  moon: MoonOfDay
  /** A sentence on the drawn cards. */
  draw: string
  records: readonly {
    dateYMD: string
    moonSign: string
    moonPhaseName: string
    illumination: number
    energyScore: number
  }[]
  task: string
}

/** Interprets a spread. Rejects if the request fails: the screen then shows the cards' own texts. */
export const generateTarotReading = (question: TarotQuestion) =>
  ask({ prompt: buildTarotReadingPrompt(question), label: 'AI Tarot Error:' })

/** Advice on the moon of a day. Rejects if the request fails. */
export const generateMoonAdvice = (question: MoonQuestion) =>
  ask({ prompt: buildMoonEnergyPrompt(question), label: 'AI Moon Energy Error:' })

const describePerson = ({ zodiac, mbti }: KnownPerson) => `用户画像：星座 ${zodiac || '未知'}，MBTI ${mbti || '未知'}。`

const FOR_THREE_CARDS = `【输出要求】
- 只写纯文本：不用任何 Markdown 符号（标题、列表、加粗、引用），不用表情符号；全文 400 到 600 字。
- 第 1 至 3 行：每张牌一行一句，30 到 80 字，以牌名和正逆位开头，格式为“牌名正位/逆位：解读内容”。
- 第 4 行空着。
- 接着用 3 到 5 句话总览现状与未来走向。
- 最后用 3 到 6 句话给出具体的建议。
- 牌位名称（过去、现在、未来）只作参考，不必写进句子。`

const FOR_OTHER_SPREADS = `【输出要求】只写纯文本，不用任何 Markdown 符号。分六个部分，依次编号：
1. 标题：一行。
2. 整体能量与主题：3 到 6 点。
3. 逐个牌位解读：每个牌位写明含义、关键词说明、建议和可能的误区。
4. 组合影响：3 到 6 点，从重复的主题、元素倾向、正逆位比例和大阿卡纳占比中得出。
5. 结论：5 到 8 个具体的行动。
6. 结语：一段温柔的收尾，不用表情符号。`

function buildTarotReadingPrompt({ person, spread, question, cards, context }: TarotQuestion): string {
  const blocks = cards.map((card, index) =>
    [
      `${index + 1}. 牌位：${card.positionName}（${card.positionDesc}）`,
      `牌：${card.name} / ${card.nameEn}（${card.orientation}）`,
      `关键词：${card.keywords.join('、')}`,
      `含义：${card.core}`,
      `建议：${card.advice}`,
    ].join('\n'),
  )
  return [
    '你是一位说中文的塔罗解读师，严格依循塔罗传统，也懂得心理关怀。请给出清晰、可以付诸行动的解读，并尊重提问者的自由意志。',
    describePerson(person),
    question && `用户问题：${question}`,
    `牌阵：${spread.name}（${spread.description}）。`,
    `抽到的牌：\n${blocks.join('\n\n')}`,
    context && `${context}\n`,
    cards.length === 3 ? FOR_THREE_CARDS : FOR_OTHER_SPREADS,
    EMERGENCY_INSTRUCTIONS,
  ]
    .filter(Boolean)
    .join('\n')
}

function buildMoonEnergyPrompt({ person, moon, draw, records, task }: MoonQuestion): string {
  const { moonSign, moonPhase, energyScore } = moon
  const past = records.map(
    (record) =>
      `- ${record.dateYMD} ${record.moonSign} / ${record.moonPhaseName} / ${record.illumination}% / ${record.energyScore}`,
  )
  return `你是一位说中文的顾问，把占星与心理学结合在一起。请给出有条理的建议，语气温柔，内容具体。
${describePerson(person)}
今日月亮能量：
- 月亮星座：${moonSign.sign}（${moonSign.element}）
- 适合活动：${moonSign.suitableActivity}
- 能量气质：${moonSign.energyLabel}
- 月相：${moonPhase.name}
- 月光强度：${moonPhase.illumination}%
- 月相周期：${Math.round(moonPhase.cyclePercent * 100)}%
- 当前能量指数：${energyScore}/100
${draw}
${past.length > 0 ? ['最近月相记录（最多 7 条）：', ...past].join('\n') : '最近暂无月相记录。'}
任务：${task}。
【输出要求】只写纯文本，不用任何 Markdown 符号。先写一行标题；再写 3 到 5 点结论；再写 3 到 6 个具体可行的步骤；最后用一句安抚人心的话收尾，不用表情符号。`
}
