/** Returns a new list: without the item if it was included, else with the item at the end. */
export const toggleListItem = <Item>(items: readonly Item[], item: Item): Item[] =>
  items.includes(item) ? items.filter((other) => other !== item) : [...items, item]

/** Sorts dates, times and ids in ascending order; text for users needs `localeCompare`. */
export function compareTexts(a: string, b: string) {
  if (a === b) return 0
  return a < b ? -1 : 1
}

/** Groups items by a key, in the order of the first item of each group. */
export function groupBy<Item>(items: readonly Item[], getKey: (item: Item) => string): Map<string, Item[]> {
  const groups = new Map<string, Item[]>()
  for (const item of items) {
    const key = getKey(item)
    const group = groups.get(key)
    if (group) group.push(item)
    else groups.set(key, [item])
  }
  return groups
}

/** How often each value occurs, in the order of first occurrence. */
export function countOccurrences<Value>(values: Iterable<Value>): Map<Value, number> {
  const counts = new Map<Value, number>()
  for (const value of values) counts.set(value, (counts.get(value) ?? 0) + 1)
  return counts
}

/** Caches the result for each list. Never mutate such a list; a changed `storedList` is always a new array. */
export function oncePerList<List extends object, Result extends object>(compute: (list: List) => Result) {
  const results = new WeakMap<List, Result>()
  return (list: List): Result => {
    const result = results.get(list) ?? compute(list)
    results.set(list, result)
    return result
  }
}
