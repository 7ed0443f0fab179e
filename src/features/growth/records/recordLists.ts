/**
 * Functions for lists inside a larger record. If saving fails, they resolve to `false` or `null`, and undo only their
 * own change, not others that were made meanwhile.
 */

import { type StoredValue, saveRecord } from '@/platform/storedValue'
import { compareTexts } from '@/utils/lists'

type WithId = { id: string }

type Order<Name extends string> = (one: Record<Name, string>, other: Record<Name, string>) => number

/** Sorts records by a date or time, earliest first; empty ones come before all others. */
export const earliestBy =
  <Name extends string>(name: Name): Order<Name> =>
  (one, other) =>
    compareTexts(one[name], other[name])

/** Newest first. Records with the same date keep their order. */
export const newestBy =
  <Name extends string>(name: Name): Order<Name> =>
  (one, other) =>
    earliestBy(name)(other, one)

/** Wraps one record of a list as a stored value. After it is deleted, it can still be read, but not changed. */
export function recordWithin<Item extends WithId>(
  list: StoredValue<Item[]>,
  id: string,
): StoredValue<Item> | undefined {
  const find = () => list.read().find((item) => item.id === id)
  let known = find()
  if (!known) return undefined
  const change = (apply: (item: Item) => Item) =>
    list.change((items) => items.map((item) => (item.id === id ? apply(item) : item)))
  const read = () => {
    known = find() ?? known!
    return known
  }
  return { ...list, read, write: (item) => change(() => item), change }
}

/** Wraps a list so that it is sorted after each change. */
export const inOrder = <Item>(
  list: StoredValue<Item[]>,
  compare: (one: Item, other: Item) => number,
): StoredValue<Item[]> => ({ ...list, change: (apply) => list.change((items) => apply(items).toSorted(compare)) })

export async function addRecord<Item extends WithId>(list: StoredValue<Item[]>, item: Item): Promise<Item | null> {
  return (await saveRecord(list, item, 'last')) ? item : null
}

/** Also resolves to `true` if the record was already gone. */
export async function removeRecord<Item extends WithId>(list: StoredValue<Item[]>, id: string): Promise<boolean> {
  const items = list.read()
  const place = items.findIndex((item) => item.id === id)
  const removed = items[place]
  if (!removed) return true
  const withoutIt = (all: Item[]) => all.filter((item) => item.id !== id)
  const kept = await list.change(withoutIt)
  if (!kept) void list.change((all) => withoutIt(all).toSpliced(place, 0, removed))
  return kept
}

/**
 * Saves a record in a list in which at most one record has the flag `mark`, such as the current term. If the saved
 * record has the flag, the others lose it; if saving fails, the previous one gets it back.
 */
export async function keepMarked<Item extends WithId>(
  list: StoredValue<Item[]>,
  id: string,
  mark: keyof Item,
  keep: (list: StoredValue<Item[]>) => Promise<boolean>,
): Promise<boolean> {
  const earlier = list.read().find((item) => item[mark])?.id
  const setMark = (items: Item[], isMarked: (item: Item) => boolean) =>
    items.map((item) => (item[mark] === isMarked(item) ? item : { ...item, [mark]: isMarked(item) }))
  const isId = (wanted: string | undefined) => (item: Item) => item.id === wanted
  const settle = (items: Item[]) => (items.find(isId(id))?.[mark] ? setMark(items, isId(id)) : items)

  const kept = await keep({ ...list, change: (apply) => list.change((items) => settle(apply(items))) })
  if (!kept) {
    void list.change((items) => (items.some((item) => item[mark]) ? items : setMark(items, isId(earlier))))
  }
  return kept
}
