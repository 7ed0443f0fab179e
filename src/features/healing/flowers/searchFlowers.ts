import { FLOWERS } from './flowerCatalogue'

/** Searches names, meanings, messages and moods; ignores case. Spaces count, even before and after a word. */
export function searchFlowers(searchText: string) {
  const query = searchText.toLowerCase()
  return FLOWERS.filter(({ name, englishName, flowerLanguage, healingMessage, moodMatch }) =>
    [name, englishName, flowerLanguage, healingMessage, ...moodMatch].some((text) =>
      text.toLowerCase().includes(query),
    ),
  )
}
