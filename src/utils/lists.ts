/** The list without the item, or with it at the end where it was not in it. */
export const toggleListItem = <Item>(items: readonly Item[], item: Item): Item[] =>
  items.includes(item) ? items.filter((other) => other !== item) : [...items, item]

/** Orders days, times and other texts that need no language, the first one first. */
export const compareTexts = (one: string, other: string) => (one < other ? -1 : Number(one > other))

/** How often each value occurs, in the order in which they come first. */
export function countOccurrences<Value>(values: Iterable<Value>): Map<Value, number> {
  const counts = new Map<Value, number>()
  for (const value of values) counts.set(value, (counts.get(value) ?? 0) + 1)
  return counts
}
