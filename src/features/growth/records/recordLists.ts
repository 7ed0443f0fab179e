import { keepRecord, type StoredValue } from '@/platform/storedValue'
import { compareTexts } from '@/utils/lists'

/**
 * Changes of a record that lies in a list of a larger one. Each answers whether the disk took it; what it refuses is
 * taken back, and all else that has changed meanwhile stays.
 */

type WithId = { id: string }

type Order<Name extends string> = (one: Record<Name, string>, other: Record<Name, string>) => number

/** Orders records by a day or a time; one that has none comes first. */
export const earliestBy =
  <Name extends string>(name: Name): Order<Name> =>
  (one, other) =>
    compareTexts(one[name], other[name])

/** The other way round; of the same day, the earlier record still comes first. */
export const newestBy =
  <Name extends string>(name: Name): Order<Name> =>
  (one, other) =>
    earliestBy(name)(other, one)

/** One record of a list, as a value of its own. Once it is gone, it is read as it was and changes nothing. */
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

/** A list that is put in order after each change. */
export const inOrder = <Item>(
  list: StoredValue<Item[]>,
  compare: (one: Item, other: Item) => number,
): StoredValue<Item[]> => ({ ...list, change: (apply) => list.change((items) => apply(items).toSorted(compare)) })

export async function addRecord<Item extends WithId>(list: StoredValue<Item[]>, item: Item): Promise<Item | null> {
  return (await keepRecord(list, item, 'last')) ? item : null
}

/** A record that was gone already counts as removed. */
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
 * Keeps a record of a list in which at most one carries a mark, such as the current term: once this one has it, the
 * others lose it, and the earlier one gets it back when the disk refuses.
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
