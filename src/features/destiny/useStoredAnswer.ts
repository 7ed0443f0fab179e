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
  /** Where the answer is kept, for good. */
  key: string
  /** All that the answer rests on and the key lacks. */
  stamp: Stamp
  schema: GenericSchema<unknown, Answer>
  profile: ChartBirth
  ask: () => Promise<Answer | null>
  asked?: boolean
}

/**
 * A chart by the AI, or the reading of one: asked for once, by itself only of the person's own birth, then kept. With
 * other data it is another question, so that nothing of the old data stays on the screen. `asked` says that the person
 * asked for it, whereupon its reading follows.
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

/** What a chart rests on besides the birthday and the time in its key. */
export const stampBirth = (birth: ChartBirth): Stamp => ({
  gender: birth.gender,
  longitude: resolveChartLongitude(birth),
  latitude: birth.birthPlace.latitude,
})

export const stampChart = (chart: object): Stamp => ({ chart: fnv1aHex(JSON.stringify(chart)) })

type ReadingQuestion = Pick<StoredQuestion<string>, 'key' | 'profile' | 'ask' | 'asked'> & { chart: object }

/** What the AI writes about a chart belongs to the very chart that it was written for. */
export const useStoredReading = ({ chart, ...question }: ReadingQuestion) =>
  useStoredAnswer({ ...question, stamp: stampChart(chart), schema: string() })
