import type { CivilMoment } from '@/utils/calendar/trueSolarTime'
import { CHINA_MERIDIAN } from '@/utils/calendar/trueSolarTime'
import { clamp, readNumber } from '@/utils/numbers'

/** A birth as it can be tried out on a page, without changing the profile. */
export type BirthInput = CivilMoment & { longitude: number; useTrueSolarTime: boolean }

/** What a time field holds: letters don't count, and too much is the most there is. */
export const readTimeField = (text: string, most: number) =>
  clamp(Number(text.normalize('NFKC').replace(/\D/g, '')), 0, most)

/** Degrees east; what is no longitude stands for that of China's clocks. */
export const readLongitudeField = (text: string) => clamp(readNumber(text) || CHINA_MERIDIAN, -180, 180)
