import { parseDateKey } from '@/utils/days'
import { calculateEnergyScore, calculateMayaDate, MAYA_PORTAL_DAYS } from './mayaCalendar'

export function computeMayaDay(dateKey: string) {
  const maya = calculateMayaDate(parseDateKey(dateKey)!)
  return { ...maya, score: calculateEnergyScore(maya.kin), isPortal: MAYA_PORTAL_DAYS.has(maya.kin) }
}

export type MayaDay = ReturnType<typeof computeMayaDay>
