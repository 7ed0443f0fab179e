import type { GenericSchema } from 'valibot'
import { readText } from '@/platform/keyValueStore'
import { parseJson, saveChange, storedList } from '@/platform/storedValue'

type ErrorMessages = { unreadable: string; unsaved: string }

/** A stored list of the user's records. If saving fails, the change is undone, so that a retry adds no duplicate. */
export function diaryList<T>(key: string, record: GenericSchema<unknown, T>, messages: ErrorMessages) {
  const list = storedList(key, record)
  let reportedText: string | undefined
  return {
    subscribe: list.subscribe,

    read(): T[] {
      const records = list.read()
      const text = readText(key)
      const isUnreadable = records.length === 0 && text && !Array.isArray(parseJson(text))
      // Screens read the list at each render, but the same text is reported only once.
      if (isUnreadable && text !== reportedText) {
        reportedText = text
        console.error(messages.unreadable, key)
      }
      return records
    },

    async change(apply: (records: T[]) => T[]): Promise<boolean> {
      const isSaved = await saveChange(list, apply)
      if (!isSaved) console.error(messages.unsaved, key)
      return isSaved
    },
  }
}
