/**
 * Functions for lists inside a larger record. If saving fails, they resolve to `false` or `null`, and undo only their
 * own change, not others that were made meanwhile.
 */

import { type StoredValue, saveRecord } from '@/platform/storedValue'
import { compareTexts } from '@/utils/lists'

type WithId = { id: string }

type Order<Name extends string> = (one: Record<Name, string>, other: Record<Name, string>) => number

/** Sorts records by a date or time, earliest first; empty ones come before all others. */
export const byEarliest =
  <Name extends string>(name: Name): Order<Name> =>
  (one, other) =>
    compareTexts(one[name], other[name])

/** Newest first. Records with the same date keep their order. */
export const byNewest =
  <Name extends string>(name: Name): Order<Name> =>
  (one, other) =>
    byEarliest(name)(other, one)

/** Wraps one record of a list as a stored value. After it is deleted, it can still be read, but not changed. */
export function recordWithin<Item extends WithId>(
  list: StoredValue<Item[]>,
  id: string,
): StoredValue<Item> | undefined {
  const find = () => list.read().find((item) => item.id === id)
  let lastKnown = find()
  if (!lastKnown) return undefined
  const change = (apply: (item: Item) => Item) =>
    list.change((items) => items.map((item) => (item.id === id ? apply(item) : item)))
  const read = () => {
    lastKnown = find() ?? lastKnown!
    return lastKnown
  }
  return { ...list, read, write: (item) => change(() => item), change }
}

/** Wraps a list so that it is sorted after each change. */
export const keepSorted = <Item>(
  list: StoredValue<Item[]>,
  compare: (one: Item, other: Item) => number,
): StoredValue<Item[]> => ({ ...list, change: (apply) => list.change((items) => apply(items).toSorted(compare)) })

export async function addRecord<Item extends WithId>(list: StoredValue<Item[]>, item: Item): Promise<Item | null> {
  return (await saveRecord(list, item, 'last')) ? item : null
}

/** Also resolves to `true` if the record was already gone. */
export async function removeRecord<Item extends WithId>(list: StoredValue<Item[]>, id: string): Promise<boolean> {
  const items = list.read()
  const index = items.findIndex((item) => item.id === id)
  const removed = items[index]
  if (!removed) return true
  const withoutIt = (all: Item[]) => all.filter((item) => item.id !== id)
  const isSaved = await list.change(withoutIt)
  // Filtered first, as the list may have been saved by another tab, and still contain the record.
  if (!isSaved) void list.change((all) => withoutIt(all).toSpliced(index, 0, removed))
  return isSaved
}

/**
 * Saves a record in a list in which only one record may have a certain flag, such as `isActive` of the current term. If
 * the saved record has the flag, the others lose it; if saving fails, the previous one gets it back. `save` must change
 * the list that it receives, and undo its own change if saving fails, as `saveRecord` and `saveFields` do.
 */
export async function saveWithUniqueFlag<Item extends WithId>(
  list: StoredValue<Item[]>,
  id: string,
  flag: keyof Item,
  save: (list: StoredValue<Item[]>) => Promise<boolean>,
): Promise<boolean> {
  const previousId = list.read().find((item) => item[flag])?.id
  const flagOnly = (items: Item[], flaggedId: string | undefined) =>
    items.map((item) => {
      const isFlagged = item.id === flaggedId
      return item[flag] === isFlagged ? item : { ...item, [flag]: isFlagged }
    })
  const unflagOthers = (items: Item[]) => {
    const isFlagged = items.find((item) => item.id === id)?.[flag]
    return isFlagged ? flagOnly(items, id) : items
  }

  const isSaved = await save({ ...list, change: (apply) => list.change((items) => unflagOthers(apply(items))) })
  if (!isSaved) {
    // `save` has restored its own record, but not the flag that another one lost. If any has it, none has lost it.
    void list.change((items) => (items.some((item) => item[flag]) ? items : flagOnly(items, previousId)))
  }
  return isSaved
}
