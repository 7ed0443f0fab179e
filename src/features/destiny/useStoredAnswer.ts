import { useState } from 'react'
import { type GenericSchema, string } from 'valibot'
import { useAiAnswer } from '@/blocks/ai/useAiAnswer'
import { cachedAnswer } from '@/services/cachedValue'
import { resolveChartLongitude } from '@/services/profile/birthFacts'
import { type ChartBirth, hasSampleBirth } from '@/services/profile/samplePerson'
import { parseDateKey } from '@/utils/days'
import { fnv1aHex } from '@/utils/random'

type Stamp = Readonly<Record<string, string | number | undefined>>

type StoredQuestion<Answer> = {
  /** The storage key; the answer never expires. */
  key: string
  /** The data on which the answer depends, unless the key contains them exactly. If they change, it is invalid. */
  stamp: Stamp
  schema: GenericSchema<unknown, Answer>
  profile: ChartBirth
  ask: () => Promise<Answer | null>
  /** For the reading of a chart: the user requested the chart, so its reading is requested, too. */
  asked?: boolean
}

/**
 * A chart computed by the AI, or the reading of one, saved after the first request. Requests are automatic for the
 * user's own birth, but not for the sample person's. If the data change, the old answer disappears. Also returns
 * `asked`: whether the user requested this answer by a tap.
 */
export function useStoredAnswer<Answer>({ key, stamp, schema, profile, ...question }: StoredQuestion<Answer>) {
  const id = `${key}|${JSON.stringify(stamp)}`
  const auto = parseDateKey(profile.birthday) !== undefined && !hasSampleBirth(profile)
  const answer = useAiAnswer({ id, ...cachedAnswer(key, schema, stamp), ...question, auto })
  const [askedId, setAskedId] = useState<string>()
  const ask = () => {
    setAskedId(id)
    answer.ask()
  }
  return { ...answer, ask, asked: askedId === id }
}

/** The birth data on which a chart depends, except the date and time, which are in its key. */
export const stampBirth = (birth: ChartBirth): Stamp => ({
  gender: birth.gender,
  longitude: resolveChartLongitude(birth),
  latitude: birth.birthPlace.latitude,
})

export const stampChart = (chart: object): Stamp => ({ chart: fnv1aHex(JSON.stringify(chart)) })

type ReadingQuestion = Pick<StoredQuestion<string>, 'key' | 'profile' | 'ask' | 'asked'> & { chart: object }

/** The AI reading of a chart. A new chart needs a new reading, even for the same birth. */
export const useStoredReading = ({ chart, ...question }: ReadingQuestion) =>
  useStoredAnswer({ ...question, stamp: stampChart(chart), schema: string() })
