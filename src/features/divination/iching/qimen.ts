import { type InferOutput, object, picklist, string } from 'valibot'
import { storedList } from '@/platform/storedValue'
import { askForText, standIn } from '@/services/prompts/answers'
import { buildQimenPrompt } from '@/services/prompts/qimen'
import { reportBadgeAction } from '@/services/windowEvents'
import { changeCast } from '../castRecords'

export const QIMEN_FOCUSES = ['综合', '事业', '财运', '感情', '健康', '学业', '出行', '其他'] as const
export type QimenFocus = (typeof QIMEN_FOCUSES)[number]

const QimenSchema = object({
  /** The time of the request, in milliseconds. */
  id: string(),
  /** The same time, as it is displayed. */
  time: string(),
  question: string(),
  focus: picklist(QIMEN_FOCUSES),
  /** The time of the chart, as the value of a `datetime-local` field. */
  datetimeLocal: string(),
  result: string(),
})
export type QimenRecord = InferOutput<typeof QimenSchema>

const QIMEN_HISTORY_KEY = 'qimenHistory'
export const qimenHistory = storedList(QIMEN_HISTORY_KEY, QimenSchema, { limit: 6 })

/** Saves the reading of a chart. A new chart is added to the history only now, so that none lacks a reading. */
export function saveQimenReading(cast: QimenRecord, result: string) {
  if (qimenHistory.read().some(({ id }) => id === cast.id)) changeCast(qimenHistory, cast.id, { result })
  else void qimenHistory.add({ ...cast, result })
}

const EMPTY = standIn('暂时无法起局解读，请稍后再试。')
const FAILED = standIn('抱歉，天机未至（解析出错），请稍后再试。')

/** Asks the AI for a chart and its reading. Any reply counts for the badge, even an empty one; a failure doesn't. */
export async function requestQimenReading(cast: QimenRecord) {
  const reading = await askForText(
    { prompt: buildQimenPrompt(cast), label: 'AI Qimen Error:' },
    { empty: EMPTY, failed: FAILED },
  )
  if (reading !== FAILED) reportBadgeAction('qimen_ai_divination')
  return reading
}
