import { FIVE_ELEMENTS, type FiveElement, getPillarElements } from './elements'

/** The element of the date's local calendar day. Within a month, the five take turns, whatever the day's pillar is. */
export const getDayElement = (date: Date): FiveElement =>
  FIVE_ELEMENTS[(date.getFullYear() + date.getMonth() + date.getDate()) % 5]!

/** The most frequent element of the pillars. A stem counts twice; in a tie, the first in `FIVE_ELEMENTS` wins. */
export function getDominantElement(pillars: readonly string[], fallback: FiveElement): FiveElement {
  const elements = pillars.map(getPillarElements)
  const weigh = (element: FiveElement) => {
    const stems = elements.filter(({ stemElement }) => stemElement === element).length
    const branches = elements.filter(({ branchElement }) => branchElement === element).length
    return stems * 2 + branches
  }
  const heaviest = FIVE_ELEMENTS.reduce((best, element) => (weigh(element) > weigh(best) ? element : best))
  return weigh(heaviest) > 0 ? heaviest : fallback
}
