import { type GenericSchema, safeParse } from 'valibot'
import { readText, writeRenewableText } from '@/platform/keyValueStore'
import { parseJson } from '@/platform/storedValue'

/** Reads what can be made anew at any time: unlike a person's own data, a damaged text is simply none. */
export function readCached<T>(key: string, schema: GenericSchema<unknown, T>): T | undefined {
  const result = safeParse(schema, parseJson(readText(key)))
  return result.success ? result.output : undefined
}

export const writeCached = (key: string, value: unknown) => writeRenewableText(key, JSON.stringify(value))
