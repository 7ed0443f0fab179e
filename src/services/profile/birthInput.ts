import {
  CHINA_MERIDIAN,
  type CivilMoment,
  computeTrueSolarTimeOfBirth,
  type TrueSolarTime,
} from '@/utils/calendar/trueSolarTime'
import { clamp, parseNumber } from '@/utils/numbers'
import { resolveChartLongitude } from './birthFacts'
import { type Birth, readBirthClock } from './birthMoment'

/** A birth that users can edit on a page without changing their profile. */
export type BirthInput = CivilMoment & { longitude: number; useTrueSolarTime: boolean }

/** Returns the initial input for a birth; `undefined` without a birthday. */
export function readBirthInput(birth: Birth): BirthInput | undefined {
  const clock = readBirthClock(birth)
  return clock && { ...clock, longitude: resolveChartLongitude(birth), useTrueSolarTime: true }
}

/** `undefined` if the user has switched true solar time off. */
export const getSolarTime = (input: BirthInput): TrueSolarTime | undefined =>
  input.useTrueSolarTime ? computeTrueSolarTimeOfBirth(input) : undefined

/** Parses a field for hours or minutes: ignores everything but digits, and limits the number to `max`. */
export const readTimeField = (text: string, max: number) =>
  clamp(Number(text.normalize('NFKC').replace(/\D/g, '')), 0, max)

/**
 * In degrees east. Invalid input becomes 120, the meridian of Chinese time. So does 0, which stands for an unknown
 * longitude in places that were saved without coordinates.
 */
export const readLongitudeField = (text: string) => clamp(parseNumber(text) || CHINA_MERIDIAN, -180, 180)
