import { isRecord, parseJsonOrThrow } from '@/platform/storedValue'

/** Parses JSON whose top level must be an object; otherwise throws one of the messages, which are shown to the user. */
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
