import { string } from 'valibot'
import { useAiAnswer } from '@/blocks/ai/useAiAnswer'
import { cachedAnswer } from '@/services/cachedValue'
import { withoutSamplePerson } from '@/services/profile/samplePerson'
import type { ChakraStatus, UserProfile } from '@/services/profile/userProfile'
import { generateSeasonalDietAdvice, type SeasonalDietInput } from '@/services/prompts/seasonalDiet'
import { getConstitutionName } from '@/services/wellness/constitutions'
import { findMeridianHour } from '@/services/wellness/meridianClock'
import { getDayEvent } from '@/utils/calendar/dayEvents'
import { getLastSolarTerm, getSeason } from '@/utils/calendar/solarTerms'

const CACHE_KEY = 'solvane_dietary_ai_cache_v1'

/** The AI's diet advice for today, given as a date key. Only the latest answer is cached. */
export function useDietAdvice(profile: UserProfile, today: string) {
  const bodyType = profile.bodyType?.trim() ?? ''
  return useAiAnswer({
    id: ['dietary_health', today, bodyType].join('|'),
    auto: true,
    ask: () => generateSeasonalDietAdvice(describeMoment(profile, new Date())),
    ...cachedAnswer(CACHE_KEY, string(), { dateKey: today, bodyType }),
  })
}

function describeMoment(profile: UserProfile, now: Date): SeasonalDietInput {
  const person = withoutSamplePerson(profile)
  const term = getLastSolarTerm(now)
  return {
    ...person,
    eventName: getDayEvent(now)?.name ?? `${getSeason(now)}季`,
    solarTermName: term.name,
    solarTermDaysDiff: term.daysDiff,
    // The prompt omits it if the age is unknown.
    ageGroup: nameAgeGroup(person.age ?? 0),
    bodyType: getConstitutionName(profile.bodyType),
    organRhythm: findMeridianHour(now.getHours()),
    energyStatus: profile.chakraStatus && describeEnergy(profile.chakraStatus),
  }
}

function nameAgeGroup(age: number) {
  if (age < 18) return '青少年'
  return age > 60 ? '老年' : '成年'
}

/** Chakra scores range from -100 to 100; 0 is balanced. */
function describeEnergy({ root = 0, thirdEye = 0, heart = 0 }: ChakraStatus) {
  const toPercent = (score: number) => Math.round((score + 100) / 2)
  return { physical: toPercent(root), mental: toPercent(thirdEye), emotional: toPercent(heart) }
}
