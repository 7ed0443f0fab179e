import { type GenericSchema, looseObject, number, safeParse } from 'valibot'
import { readText, writeCachedText } from '@/platform/keyValueStore'
import { parseJson } from '@/platform/storedValue'

/** `undefined` if the cached value is missing or invalid. Not for user data, as invalid texts are not set aside. */
export function readCached<T>(key: string, schema: GenericSchema<unknown, T>): T | undefined {
  const result = safeParse(schema, parseJson(readText(key)))
  return result.success ? result.output : undefined
}

export const writeCached = (key: string, value: unknown) => writeCachedText(key, JSON.stringify(value))

/**
 * Caches the newest answer under `key`, for `useAiAnswer`. `stamp` holds the input of its prompt: once a field of it
 * changes, or after `maxAgeMs`, `read` returns `undefined`.
 */
export function cachedAnswer<Answer>(
  key: string,
  schema: GenericSchema<unknown, Answer>,
  stamp: Readonly<Record<string, string | number | undefined>>,
  maxAgeMs = Number.POSITIVE_INFINITY,
) {
  const CachedSchema = looseObject({ cachedAt: number(), value: schema })
  return {
    read: (): Answer | undefined => {
      const cached = readCached(key, CachedSchema)
      const isCurrent =
        cached &&
        Date.now() - cached.cachedAt < maxAgeMs &&
        Object.entries(stamp).every(([field, value]) => cached[field] === value)
      return isCurrent ? cached.value : undefined
    },
    keep: (value: Answer) => writeCached(key, { ...stamp, cachedAt: Date.now(), value }),
  }
}
