import { getConstitutionName } from '@/services/wellness/constitutions'
import { getDayElement } from '@/utils/calendar/dayElement'
import { addDays, noonOf, toCalendarDay, WEEKDAYS } from '@/utils/days'
import { CONSTITUTION_OUTFIT_GUIDE, ELEMENT_OUTFIT_GUIDE, type ElementOutfitGuide } from './outfitTables'

type OutfitDay = {
  /** The weekday, such as 三. */
  label: string
  /** Month and day, such as 3/1. */
  date: string
  /** 0 for today. */
  offset: number
  fullDate: Date
}

/** Today and the six days after it. */
export const listOutfitDays = (now: Date): OutfitDay[] =>
  Array.from({ length: 7 }, (_, offset) => {
    const fullDate = noonOf(addDays(toCalendarDay(now), offset))
    return {
      label: WEEKDAYS[fullDate.getDay()]!,
      date: `${fullDate.getMonth() + 1}/${fullDate.getDate()}`,
      offset,
      fullDate,
    }
  })

/** Advice for the day's element and the user's constitution; 平和质 (balanced) if that is unknown. */
export function buildLocalOutfit(date: Date, bodyType: string | undefined): ElementOutfitGuide {
  const elementGuide = ELEMENT_OUTFIT_GUIDE[getDayElement(date)]
  const constitution = getConstitutionName(bodyType)
  const constitutionGuide = CONSTITUTION_OUTFIT_GUIDE[constitution] ?? CONSTITUTION_OUTFIT_GUIDE.平和质!
  return {
    ...elementGuide,
    outfitSuggestion: `${elementGuide.outfitSuggestion} ${constitutionGuide.outfit}`,
    dietSuggestion: `${elementGuide.dietSuggestion} ${constitutionGuide.diet}`,
  }
}
