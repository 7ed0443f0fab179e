import type { GenericSchema } from 'valibot'
import { readText, removeText } from '@/platform/keyValueStore'
import { type StoredValue, storedList } from '@/platform/storedValue'
import { deleteRecord, offerUndo } from '@/ui/deletion'

/** A list that shows samples until the user adds or deletes a record. Samples are never saved. */
export type ListWithSamples<T> = StoredValue<T[]> & {
  shown: Pick<StoredValue<readonly T[]>, 'read' | 'subscribe'>
  /**
   * Whether the list has ever been saved, even if it is empty now. Until then, `shown` contains the samples. Both
   * change together, so components need to subscribe only to `shown`.
   */
  hasBegun: () => boolean
}

export function listWithSamples<T>(
  key: string,
  record: GenericSchema<unknown, T>,
  samples: readonly T[],
): ListWithSamples<T> {
  const list = storedList(key, record)
  const hasBegun = () => !!readText(key)
  const read = () => (hasBegun() ? list.read() : samples)
  return { ...list, hasBegun, shown: { read, subscribe: list.subscribe } }
}

/** Deletes a record and offers undo. If it is a sample, removes all samples. */
export function deleteFrom<T extends { id: string; name: string }>(list: ListWithSamples<T>, record: T) {
  if (list.hasBegun()) {
    deleteRecord(list, record, record.name)
    return
  }
  void list.write([])
  offerUndo('已清除示例数据', () => {
    // Without a saved list, the samples appear again.
    if (list.read().length === 0) void removeText(list.key)
  })
}

export const SAMPLES_NOTE = '示例数据，记下第一笔后消失'
