/** The list without the item, or with it at the end where it was not in it. */
export const toggleListItem = <Item>(items: readonly Item[], item: Item): Item[] =>
  items.includes(item) ? items.filter((other) => other !== item) : [...items, item]

/** Orders days, times and other texts that need no language, the first one first. */
export const compareTexts = (one: string, other: string) => (one < other ? -1 : Number(one > other))
