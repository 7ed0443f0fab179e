import { analyzeBazi, calculateFiveElements, calculateTenGods, getElementPreference } from './baziAnalysis'
import { calculateBazi, getHourPillarWithShichen, toSolarClock } from './baziChart'
import { calculateDaYun, getDayPillar, getMonthPillar, getYearPillar, isAfterLichun } from './pillars'
import { CHINA_MERIDIAN, computeTrueSolarTime } from './trueSolarTime'

const calculateTrueSolarTime = (
  year: number,
  month: number,
  day: number,
  hour: number,
  minute: number,
  longitude: number,
  standardLongitude = CHINA_MERIDIAN,
) => toSolarClock(computeTrueSolarTime({ year, month, day, hour, minute, longitude, standardLongitude }))

/** The full BaZi calculator, with true solar time and weighted elements. */
export const BaziCalculator = {
  calculateBazi,
  calculateTrueSolarTime,
  isAfterLichun,
  getYearPillar,
  getMonthPillar,
  getDayPillar,
  getHourPillar: getHourPillarWithShichen,
  calculateFiveElements,
  getElementPreference,
  calculateTenGods,
  analyzeBazi,
  calculateDaYun,
}
