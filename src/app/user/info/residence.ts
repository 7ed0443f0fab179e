import { type Renaming, renamePlace } from '@/services/profile/editProfile'
import type { BirthPlace } from '@/services/profile/userProfile'
import { parseNumber } from '@/utils/numbers'

/** The three texts of the residence dialog. */
export type PlaceTexts = { city: string; longitude?: string; latitude?: string }

export const toPlaceTexts = (place: BirthPlace): PlaceTexts => ({
  city: place.city,
  longitude: place.longitude?.toString(),
  latitude: place.latitude?.toString(),
})

/** What stands for a name that nobody gave, of a place that was located or only has coordinates. */
export const LOCATED = '定位获取'
const UNNAMED = '未设置'

/** The texts once the place is called otherwise than it was `before`. */
export const renameTexts = ({ city, place, before }: Renaming<PlaceTexts>): PlaceTexts =>
  [LOCATED, UNNAMED].includes(before.city) ? { ...place, city } : renamePlace({ city, place, before })

/** Nothing for an empty text, which is allowed. */
const readDegrees = (text = '') => (text.trim() ? (parseNumber(text) ?? Number.NaN) : undefined)
const isWithin = (degrees: number | undefined, limit: number) => degrees === undefined || Math.abs(degrees) <= limit

/** The place that the texts describe, or what is wrong with them. */
export function readPlace(texts: PlaceTexts): BirthPlace | string {
  const longitude = readDegrees(texts.longitude)
  const latitude = readDegrees(texts.latitude)
  if (!isWithin(longitude, 180)) return '经度不合法（-180 ~ 180）。'
  if (!isWithin(latitude, 90)) return '纬度不合法（-90 ~ 90）。'
  return { city: texts.city.trim() || UNNAMED, longitude, latitude }
}
