import { FLOWERS } from './flowerCatalogue'

/** The flowers one of whose texts contains the words. */
export function searchFlowers(words: string) {
  const sought = words.toLowerCase()
  return FLOWERS.filter(({ name, englishName, flowerLanguage, healingMessage, moodMatch }) =>
    [name, englishName, flowerLanguage, healingMessage, ...moodMatch].some((text) =>
      text.toLowerCase().includes(sought),
    ),
  )
}
