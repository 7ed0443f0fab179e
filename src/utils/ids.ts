/** Random lowercase letters and digits. */
export const randomCharacters = (length: number) =>
  Array.from({ length }, () => Math.floor(Math.random() * 36).toString(36)).join('')

/** The id of a new record: the time, and random characters in case two are created in the same millisecond. */
export const createId = (prefix = '') => prefix + Date.now().toString(36) + randomCharacters(8)

/** Some stored records have ids in this form. For others, use `createId`. */
export const createTimeId = () => `${Date.now()}_${Math.random().toString(16).slice(2)}`

/** Makes the ids of imported records unique: appends zeros to missing and duplicate ones. */
export function withUniqueIds<Item extends { id: string }>(items: readonly Item[]): Item[] {
  const taken = new Set<string>()
  return items.map((item) => {
    let { id } = item
    while (!id || taken.has(id)) id += '0'
    taken.add(id)
    return id === item.id ? item : { ...item, id }
  })
}
