import { removeText } from '@/platform/keyValueStore'
import type { StoredValue } from '@/platform/storedValue'
import { offerUndo } from '@/ui/deletion'

/**
 * What the histories of all castings have in common. Each is a `storedList` with its limit, newest first, and each
 * reading belongs to the cast that it was asked for.
 */
export type CastRecord = { id: string | number }
export type CastList<Cast extends CastRecord> = StoredValue<Cast[]>

/** Changes one cast where it lies. One that has left the list meanwhile is not brought back. */
export function changeCast<Cast extends CastRecord>(list: CastList<Cast>, id: Cast['id'], change: Partial<Cast>) {
  if (!list.read().some((cast) => cast.id === id)) return
  void list.change((casts) => casts.map((cast) => (cast.id === id ? { ...cast, ...change } : cast)))
}

/**
 * A reading that lies in the record of its cast, spread into the question of `useAiAnswer`. `unread` is the text that
 * stands there until it comes.
 */
export const readingInRecord = <Field extends string, Cast extends CastRecord & { [name in Field]?: string }>(
  list: CastList<Cast>,
  id: Cast['id'],
  field: Field,
  unread = '',
) => ({
  read: () => {
    const reading = list.read().find((cast) => cast.id === id)?.[field]
    return reading === unread ? undefined : reading || undefined
  },
  keep: (reading: string) => changeCast(list, id, { [field]: reading } as Partial<Cast>),
})

/** Empties a history at once, and offers to put it back behind what was cast since. */
export function clearCasts<Cast extends CastRecord>(list: CastList<Cast>) {
  const cleared = list.read()
  void removeText(list.key)
  offerUndo('已清空历史记录', () => void list.change((casts) => [...casts, ...cleared]))
}
