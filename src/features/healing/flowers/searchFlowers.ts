import { FLOWERS } from './flowerCatalogue'

/** Searches names, meanings, messages and moods; ignores case. */
export function searchFlowers(words: string) {
  const sought = words.toLowerCase()
  return FLOWERS.filter(({ name, englishName, flowerLanguage, healingMessage, moodMatch }) =>
    [name, englishName, flowerLanguage, healingMessage, ...moodMatch].some((text) =>
      text.toLowerCase().includes(sought),
    ),
  )
}
