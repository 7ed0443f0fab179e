import type { BirthPlace } from '@/services/profile/userProfile'
import { readNumber } from '@/utils/numbers'

/** The three texts of the residence dialog. */
export type PlaceTexts = { city: string; longitude: string; latitude: string }

export const toPlaceTexts = (place: Partial<BirthPlace> | undefined): PlaceTexts => ({
  city: place?.city ?? '',
  longitude: place?.longitude === undefined ? '' : String(place.longitude),
  latitude: place?.latitude === undefined ? '' : String(place.latitude),
})

const isWithin = (degrees: number | undefined, limit: number): degrees is number =>
  degrees !== undefined && Math.abs(degrees) <= limit

/** The place that the texts describe, or what is wrong with them. */
export function readPlace(texts: PlaceTexts): BirthPlace | string {
  const longitude = readNumber(texts.longitude)
  const latitude = readNumber(texts.latitude)
  if (!isWithin(longitude, 180)) return '经度不合法（-180 ~ 180）。'
  if (!isWithin(latitude, 90)) return '纬度不合法（-90 ~ 90）。'
  return { city: texts.city.trim() || '未设置', longitude, latitude }
}
