import { getDayElement } from '@/utils/calendar/dayElement'
import { FIVE_ELEMENT_DAY_INFO } from '@/utils/calendar/dayElementInfo'
import { type FiveElement, getElementRelations } from '@/utils/calendar/elements'
import type { PaletteColour } from '@/utils/hues'

/** The element of a day, the ones that it generates (`sheng`) and overcomes (`ke`), and a description. */
export function getDayElements(moment: Date) {
  const dominantElement = getDayElement(moment)
  const { sheng, ke } = getElementRelations(dominantElement)
  return { dominantElement, sheng, ke, elementDescription: FIVE_ELEMENT_DAY_INFO[dominantElement].description }
}
export type DayElements = ReturnType<typeof getDayElements>

export const ELEMENT_GRADIENTS: Readonly<Record<FiveElement, readonly PaletteColour[]>> = {
  木: ['emerald', 'teal', 'cyan-200'],
  火: ['rose', 'pink', 'orange-200'],
  土: ['amber', 'yellow', 'orange-200'],
  金: ['indigo', 'slate-200', 'gray-100'],
  水: ['sky', 'blue', 'indigo-700'],
}
