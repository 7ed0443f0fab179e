import { type InferOutput, nullable, object, picklist, string } from 'valibot'
import { storedList } from '@/platform/storedValue'
import { HEXAGRAMS, type Hexagram } from '@/services/catalogue/hexagrams'
import { formatShortDateTimeZh } from '@/utils/days'
import { formHexagrams, type LineValue } from '../iching/lines'

const HexagramName = picklist(HEXAGRAMS.map(({ name }) => name))

const TakashimaSchema = object({
  /** The time of the cast, in milliseconds. */
  id: string(),
  question: string(),
  hexagramName: HexagramName,
  changingHexagramName: nullable(HexagramName),
  /** The reading; empty until it arrives. */
  analysis: string(),
  time: string(),
  /** The character of the hexagram, such as ䷊. Part of the saved format, but not read. */
  symbol: string(),
})
export type TakashimaRecord = InferOutput<typeof TakashimaSchema>

export const takashimaHistory = storedList('takashimaHistory', TakashimaSchema, { limit: 6 })

/** The reading without AI: refers the user to the classical texts. */
export const LOCAL_READING = '卦象已成，请细读卦辞与爻辞，结合所问之事，静心体悟吉凶。'

/** Uses the odds of yarrow stalks: 1/16 old yin, 5/16 young yang, 7/16 young yin, 3/16 old yang. */
export function drawLine(): LineValue {
  const stalk = Math.random() * 16
  if (stalk < 1) return 6
  if (stalk < 6) return 7
  return stalk < 13 ? 8 : 9
}

function buildTakashimaHexagram(lines: readonly LineValue[]) {
  const { primary, changed } = formHexagrams(lines)
  return { hexagramName: primary.name, changingHexagramName: changed?.name ?? null, symbol: primary.symbol }
}

type Cast = Pick<TakashimaRecord, 'question' | 'analysis'> & { lines: readonly LineValue[] }

export function createTakashimaRecord({ question, lines, analysis }: Cast): TakashimaRecord {
  const now = new Date()
  return {
    id: String(now.getTime()),
    question,
    ...buildTakashimaHexagram(lines),
    analysis,
    time: formatShortDateTimeZh(now),
  }
}

/** The schema only accepts names of hexagrams. */
const findByName = (name: string): Hexagram => HEXAGRAMS.find((hexagram) => hexagram.name === name)!

export const getHexagrams = ({ hexagramName, changingHexagramName }: TakashimaRecord) => ({
  primary: findByName(hexagramName),
  changed: changingHexagramName === null ? null : findByName(changingHexagramName),
})
