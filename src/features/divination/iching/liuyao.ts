import { array, boolean, type InferOutput, nullable, object, string } from 'valibot'
import { storedList } from '@/platform/storedValue'
import { formatClock } from '@/utils/days'
import { pickAtRandom } from '@/utils/random'
import { formHexagrams, LINE_NAMES, LINE_VALUES, type LineValue, nameCast } from './lines'

const LiuyaoSchema = object({
  /** The time of the cast, in milliseconds. */
  id: string(),
  time: string(),
  hexagramName: string(),
  changingHexagramName: nullable(string()),
  /** The symbols of the lines, from bottom to top. */
  pattern: string(),
  /** The lines, from bottom to top. `type` is the name of a line, such as 老阴. */
  steps: array(object({ type: string(), symbol: string(), isChanging: boolean() })),
  interpretation: string(),
})
export type LiuyaoRecord = InferOutput<typeof LiuyaoSchema>
export type LiuyaoLine = LiuyaoRecord['steps'][number]

export const liuyaoHistory = storedList('liuyaoHistory', LiuyaoSchema, { limit: 6 })

/** The placeholder in a record until its reading arrives. */
export const PENDING_READING = '解析中...'

export const shakeCoins = (): LineValue => pickAtRandom<LineValue>([8, 7, 6, 9])

export const toLiuyaoLine = (value: LineValue): LiuyaoLine => {
  const { name, symbol, moving } = LINE_VALUES[value]
  return { type: name, symbol, isChanging: moving }
}

function buildLiuyaoHexagram(lines: readonly LineValue[]) {
  const { primary, changed } = formHexagrams(lines)
  const steps = lines.map(toLiuyaoLine)
  return {
    hexagramName: primary.name,
    changingHexagramName: changed?.name ?? null,
    pattern: steps.map(({ symbol }) => symbol).join(' '),
    steps,
  }
}

export function createLiuyaoRecord(lines: readonly LineValue[]): LiuyaoRecord {
  const now = new Date()
  return {
    id: String(now.getTime()),
    time: `${now.toLocaleDateString('zh-CN')} ${formatClock(now.getHours(), now.getMinutes())}`,
    ...buildLiuyaoHexagram(lines),
    interpretation: PENDING_READING,
  }
}

/** A cast has six lines, but the schema accepts saved records with more. */
const describeLine = ({ type, symbol }: LiuyaoLine, index: number) =>
  `${LINE_NAMES[index] ?? `${index + 1}爻`}: ${type}(${symbol})`

export const describeLiuyao = (cast: LiuyaoRecord) => `六爻起卦结果：
本卦：${nameCast(cast)}
六爻：${cast.pattern}

详细爻象：
${cast.steps.map(describeLine).join('\n')}`
