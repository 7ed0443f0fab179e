import { type InferOutput, object, optional, picklist, string, tuple } from 'valibot'
import { storedList } from '@/platform/storedValue'
import { generateCupDivinationReading } from '@/services/prompts/cupDivination'
import { formatShortDateTimeZh } from '@/utils/days'
import { type FortuneStick, FortuneStickSchema } from './fortuneSticks'

/** How a cup has landed: with its flat side up, with its round side up, or on its edge. */
export const FLAT = 0
const CONVEX = 1
export const STANDING = 2
export const CUP_FACE_NAMES = ['平', '凸', '立'] as const

const CupFaceSchema = picklist([FLAT, CONVEX, STANDING])
const CupsSchema = tuple([CupFaceSchema, CupFaceSchema, CupFaceSchema])
export type Cups = InferOutput<typeof CupsSchema>

export const UNTHROWN: Cups = [FLAT, FLAT, FLAT]

const VERDICTS = ['圣杯', '笑杯', '阴杯', '立杯'] as const
export type Verdict = (typeof VERDICTS)[number]

const VERDICT_TEXTS: Readonly<Record<Verdict, { meaning: string; advice: string }>> = {
  圣杯: {
    meaning: '神明赞同，所问之事可行',
    advice: '阴阳和谐，圣意已通。这是最吉利的卦象，此面灵签已得到印证，可积极行动。',
  },
  笑杯: {
    meaning: '圣意未明，或问题存疑',
    advice: '三面皆阳（平），表示神明对此尚未决定，或你心中已有数但仍求证，建议重新理清思路再请。',
  },
  阴杯: {
    meaning: '神明不赞同，或时机未到',
    advice: '三面皆阴（凸），表示时机不成熟或有所阻碍。此签可能非你所求，建议调整心态或暂缓。',
  },
  立杯: {
    meaning: '特殊指示，需特别注意',
    advice: '卦杯直立不倒，这是非常罕见的卦象，建议静心思考，可能有重要启示。',
  },
}

const CupThrowSchema = object({
  /** The time of the throw, in milliseconds. */
  id: string(),
  result: picklist(VERDICTS),
  cups: CupsSchema,
  meaning: string(),
  advice: string(),
  time: string(),
  question: optional(string()),
  /** The drawn stick. Every new throw has one, but the saved format allows records without it. */
  lot: optional(FortuneStickSchema),
  aiInterpretation: optional(string()),
})
export type CupThrowResult = InferOutput<typeof CupThrowSchema>

/** Throws that confirmed their stick. */
export const cupThrowHistory = storedList('shuaibeiHistory', CupThrowSchema, { limit: 20 })

/** 45 % flat, 50 % convex, 5 % standing. */
function dropCup() {
  const draw = Math.random()
  if (draw < 0.45) return FLAT
  return draw < 0.95 ? CONVEX : STANDING
}

export const dropCups = (): Cups => [dropCup(), dropCup(), dropCup()]

export function judgeCups(cups: Cups): Verdict {
  if (cups.includes(STANDING)) return '立杯'
  if (!cups.includes(CONVEX)) return '笑杯'
  return cups.includes(FLAT) ? '圣杯' : '阴杯'
}

/** Judges a throw. Saves it in the history if it confirms the stick. */
export function recordCupThrow(cups: Cups, question: string, lot: FortuneStick): CupThrowResult {
  const now = new Date()
  const result = judgeCups(cups)
  const trimmedQuestion = question.trim()
  const thrown = {
    id: String(now.getTime()),
    result,
    cups,
    ...VERDICT_TEXTS[result],
    time: formatShortDateTimeZh(now),
    ...(trimmedQuestion && { question: trimmedQuestion }),
    lot,
  }
  if (result === '圣杯') void cupThrowHistory.add(thrown)
  return thrown
}

export const interpretCupThrow = (nickname: string, { question, result, cups, lot }: CupThrowResult) =>
  generateCupDivinationReading({
    nickname,
    question: lot
      ? `抽得签诗：${lot.title}(${lot.poem})。解读：${lot.explanation}。用户提问：${question || '未填写'}`
      : question || '所求之事',
    result,
    cups,
  })
