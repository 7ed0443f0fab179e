import { removeText } from '@/platform/keyValueStore'
import type { StoredValue } from '@/platform/storedValue'
import { offerUndo } from '@/ui/deletion'

/** Shared by the histories of all kinds of casts. Each history is a `storedList` with a limit, newest first. */
export type CastRecord = { id: string | number }
export type CastList<Cast extends CastRecord> = StoredValue<Cast[]>

/** Changes fields of a saved cast; does nothing if it is no longer in the list. */
export function changeCast<Cast extends CastRecord>(list: CastList<Cast>, id: Cast['id'], change: Partial<Cast>) {
  if (!list.read().some((cast) => cast.id === id)) return
  void list.change((casts) => casts.map((cast) => (cast.id === id ? { ...cast, ...change } : cast)))
}

/**
 * Options for `useAiAnswer` that save the reading in the record of its cast. `placeholder` is the text that the
 * record contains until then.
 */
export const readingInRecord = <Field extends string, Cast extends CastRecord & { [name in Field]?: string }>(
  list: CastList<Cast>,
  id: Cast['id'],
  field: Field,
  placeholder = '',
) => ({
  read: () => {
    const reading = list.read().find((cast) => cast.id === id)?.[field]
    return reading && reading !== placeholder ? reading : undefined
  },
  // `as` is needed, because TypeScript widens a computed key to `string`.
  keep: (reading: string) => changeCast(list, id, { [field]: reading } as Partial<Cast>),
})

/** Clears a history and offers undo, which restores it behind any newer casts. */
export function clearCasts<Cast extends CastRecord>(list: CastList<Cast>) {
  const cleared = list.read()
  void removeText(list.key)
  offerUndo('已清空历史记录', () => void list.change((casts) => [...casts, ...cleared]))
}
