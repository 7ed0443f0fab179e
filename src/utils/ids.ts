/** As many letters and digits by chance. */
export const randomCharacters = (length: number) =>
  Array.from({ length }, () => Math.floor(Math.random() * 36).toString(36)).join('')

/** The one way to name a new record: the moment, and enough chance for two in the same one. */
export const createId = (prefix = '') => prefix + Date.now().toString(36) + randomCharacters(8)

const randomFraction = () => Math.random().toString(16).slice(2)

/** How the diaries of meals, drinks and weights name an entry, also in their files. */
export const createDiaryId = () => `${Date.now()}_${randomFraction()}`

/** How the tests of the body's age name a result. */
export const createTestId = () => `${Date.now()}-${randomFraction()}`

/** Records from outside may lack an id or share one, and are then told apart by a longer one. */
export function withOwnIds<Item extends { id: string }>(items: readonly Item[]): Item[] {
  const taken = new Set<string>()
  return items.map((item) => {
    let { id } = item
    while (!id || taken.has(id)) id += '0'
    taken.add(id)
    return id === item.id ? item : { ...item, id }
  })
}
