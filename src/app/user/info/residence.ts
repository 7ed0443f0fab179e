import { type Renaming, renamePlace } from '@/services/profile/editProfile'
import type { BirthPlace } from '@/services/profile/userProfile'
import { parseNumber } from '@/utils/numbers'

/** The three fields of the residence dialog, as typed. */
export type PlaceTexts = { city: string; longitude?: string; latitude?: string }

export const toPlaceTexts = (place: BirthPlace): PlaceTexts => ({
  city: place.city,
  longitude: place.longitude?.toString(),
  latitude: place.latitude?.toString(),
})

/** Placeholders for a missing name: `LOCATED` after a location request, else `UNNAMED`. */
export const LOCATED = '定位获取'
const UNNAMED = '未设置'

/** Renames the place. This clears the coordinates of `before`, unless its name was only a placeholder. */
export const renameTexts = ({ city, place, before }: Renaming<PlaceTexts>): PlaceTexts =>
  [LOCATED, UNNAMED].includes(before.city) ? { ...place, city } : renamePlace({ city, place, before })

/** `undefined` for an empty text, which is allowed; `NaN` for an invalid one. */
const readDegrees = (text = '') => (text.trim() ? (parseNumber(text) ?? Number.NaN) : undefined)
const isWithin = (degrees: number | undefined, limit: number) => degrees === undefined || Math.abs(degrees) <= limit

/** Parses the three fields; returns an error message if the coordinates are invalid. */
export function readPlace(texts: PlaceTexts): BirthPlace | string {
  const longitude = readDegrees(texts.longitude)
  const latitude = readDegrees(texts.latitude)
  if (!isWithin(longitude, 180)) return '经度不合法（-180 ~ 180）。'
  if (!isWithin(latitude, 90)) return '纬度不合法（-90 ~ 90）。'
  return { city: texts.city.trim() || UNNAMED, longitude, latitude }
}
