import { isRecord, parseJsonOrThrow } from '@/platform/storedValue'

/** Reads a JSON text whose top level is an object; the messages tell the person what else it is. */
export function readJsonObject(text: string, messages: { noJson: string; noObject: string }): Record<string, unknown> {
  let value: unknown
  try {
    value = parseJsonOrThrow(text)
  } catch {
    throw new Error(messages.noJson)
  }
  if (!isRecord(value)) throw new Error(messages.noObject)
  return value
}
