import { readCached, writeCached } from '@/services/cachedValue'
import type { UserProfile } from '@/services/profile/userProfile'
import { generateLuckyDirection, LuckyDirectionSchema } from '@/services/prompts/luckyDirection'
import { SimpleBaziCalculator } from '@/utils/calendar/simpleBaziCalculator'
import { getDateKeyRange, moveDay, noonOf, parseDateKey } from '@/utils/days'
import { useDayReading } from '../useDayReading'
import { fillLuckyPlaces, hasPlaces } from './luckyPlaces'

const LUCKY_DIRECTION_CACHE_KEY = 'solvane_lucky_direction_v2'

/** The week that contains a day, from Sunday to Saturday. */
export function listWeek(dateKey: string) {
  const saturday = moveDay(dateKey, 6 - noonOf(parseDateKey(dateKey)!).getDay())
  return getDateKeyRange(saturday, 7)
}

type DirectionQuestion = {
  profile: UserProfile
  /** The pillars of birth. */
  pillars: readonly string[]
  dateKey: string
}

/** The lucky direction of a day. Saving it deletes those of other weeks. */
export function useLuckyDirection({ profile, pillars, dateKey }: DirectionQuestion) {
  const { birthday, birthTime, nickname, gender, zodiac, chineseZodiac } = profile
  const day = parseDateKey(dateKey)!
  return useDayReading({
    prefix: LUCKY_DIRECTION_CACHE_KEY,
    // Saved readings have 1200 in their keys if the time of birth is unknown.
    key: [LUCKY_DIRECTION_CACHE_KEY, dateKey, birthday, birthTime || '1200'].join('_'),
    days: listWeek(dateKey),
    profile,
    pillars,
    ask: async () => {
      const reading = await generateLuckyDirection({
        nickname,
        gender,
        zodiac,
        chineseZodiac,
        targetDate: dateKey,
        birthTime,
        pillars,
        dailyPillars: SimpleBaziCalculator.calculateBazi(day.year, day.month, day.day).pillars,
      })
      return reading && fillLuckyPlaces(reading, day)
    },
    read: (key) => {
      // Those of earlier versions may lack places, and are requested again.
      const saved = readCached(key, LuckyDirectionSchema)
      return saved && hasPlaces(saved) ? saved : undefined
    },
    keep: writeCached,
  })
}
