import { isRecord, readJson } from '@/platform/storedValue'
import { readAppId } from '@/services/steam/gameRecords'
import type { LibraryIds } from '@/services/steam/libraryText'

/** The library as earlier versions kept it, as a text. Tables still add to it, and the price tool takes it over. */
export const LEGACY_LIBRARY = 'solvane_steam_library_v1'

/** Fails when the text holds no library: it is set aside then, before anything takes its place. */
export function parseLegacyLibrary(text: string): LibraryIds {
  const library = readJson(text)
  const readIds = (list: unknown) => (Array.isArray(list) ? list.flatMap((id) => readAppId(id) ?? []) : [])
  const { owned, wishlist } = isRecord(library) ? library : {}
  if (![owned, wishlist].some(Array.isArray)) throw new Error('The text holds no library')
  return { owned: readIds(owned), wishlist: readIds(wishlist) }
}
