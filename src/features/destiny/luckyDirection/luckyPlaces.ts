import type { LuckyDirectionReading } from '@/services/prompts/luckyDirection'
import { type CalendarDay, toDateNumber } from '@/utils/days'

const LUCKY_PLACE_FALLBACKS: Readonly<Record<string, readonly string[]>> = {
  正东: ['图书馆', '书店', '公园', '安静角落'],
  东南: ['咖啡馆', '图书馆', '公园', '河边步道'],
  正南: ['公园', '健身房', '河边步道', '商场中庭'],
  西南: ['公园', '健身房', '通勤路上', '咖啡馆'],
  正西: ['办公室', '会议室', '工位附近', '家中书桌'],
  西北: ['办公室', '会议室', '家中书桌', '安静角落'],
  正北: ['家中书桌', '阳台', '安静角落', '图书馆'],
  东北: ['图书馆', '书店', '家中书桌', '安静角落'],
}
/** For directions that are not in the table. */
const OTHER_PLACE_FALLBACKS = ['办公室', '公园', '图书馆', '家中书桌']

export const hasPlaces = ({ bestPlace, luckyPlaces }: LuckyDirectionReading) =>
  Boolean(bestPlace || luckyPlaces?.length)

/** Adds the fallback places to a reading that has none. Each day a different one comes first. */
export function fillLuckyPlaces(reading: LuckyDirectionReading, day: CalendarDay): LuckyDirectionReading {
  if (hasPlaces(reading)) return reading
  const places = LUCKY_PLACE_FALLBACKS[reading.direction] ?? OTHER_PLACE_FALLBACKS
  const start = toDateNumber(day) % places.length
  const luckyPlaces = [...places.slice(start), ...places.slice(0, start)]
  return { ...reading, bestPlace: luckyPlaces[0], luckyPlaces }
}
