import { type GenericSchema, looseObject, number, safeParse } from 'valibot'
import { readText, writeCachedText } from '@/platform/keyValueStore'
import { parseJson } from '@/platform/storedValue'

/** Reads what can be made anew at any time: unlike a person's own data, a damaged text is simply none. */
export function readCached<T>(key: string, schema: GenericSchema<unknown, T>): T | undefined {
  const result = safeParse(schema, parseJson(readText(key)))
  return result.success ? result.output : undefined
}

export const writeCached = (key: string, value: unknown) => writeCachedText(key, JSON.stringify(value))

/**
 * The newest answer of one kind, for `useAiAnswer`. It counts while everything in its stamp is the same, which is all
 * that the answer rests on, and for `maxAge` milliseconds.
 */
export function cachedAnswer<Answer>(
  key: string,
  schema: GenericSchema<unknown, Answer>,
  stamp: Readonly<Record<string, string | number | undefined>>,
  maxAge = Number.POSITIVE_INFINITY,
) {
  const Kept = looseObject({ cachedAt: number(), value: schema })
  return {
    read: (): Answer | undefined => {
      const kept = readCached(key, Kept)
      const counts =
        kept &&
        Date.now() - kept.cachedAt < maxAge &&
        Object.entries(stamp).every(([field, given]) => kept[field] === given)
      return counts ? kept.value : undefined
    },
    keep: (value: Answer) => writeCached(key, { ...stamp, cachedAt: Date.now(), value }),
  }
}
