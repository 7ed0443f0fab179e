import {
  CHINA_MERIDIAN,
  type CivilMoment,
  computeTrueSolarTimeOfBirth,
  type TrueSolarTime,
} from '@/utils/calendar/trueSolarTime'
import { clamp, parseNumber } from '@/utils/numbers'
import { resolveChartLongitude } from './birthFacts'
import { type Birth, readBirthClock } from './birthMoment'

/** A birth as it can be tried out on a page, without changing the profile. */
export type BirthInput = CivilMoment & { longitude: number; useTrueSolarTime: boolean }

/** The birth from which a trial sets out; nothing without a birthday. */
export function readBirthInput(birth: Birth): BirthInput | undefined {
  const clock = readBirthClock(birth)
  return clock && { ...clock, longitude: resolveChartLongitude(birth), useTrueSolarTime: true }
}

/** The time by the sun; nothing where the clock is to count as it is. */
export const getSolarTime = (input: BirthInput): TrueSolarTime | undefined =>
  input.useTrueSolarTime ? computeTrueSolarTimeOfBirth(input) : undefined

/** What a time field holds: letters don't count, and too much is the most there is. */
export const readTimeField = (text: string, most: number) =>
  clamp(Number(text.normalize('NFKC').replace(/\D/g, '')), 0, most)

/** Degrees east; what is no longitude stands for that of China's clocks. */
export const readLongitudeField = (text: string) => clamp(parseNumber(text) || CHINA_MERIDIAN, -180, 180)
