import { readText } from '@/platform/keyValueStore'
import { isRecord, parseJson, setAside } from '@/platform/storedValue'
import { saveLibraryIds } from '@/services/steam/libraryImport'
import type { LibraryIds } from '@/services/steam/libraryText'
import { readAppId } from '@/services/steam/steamGames'
import { readLibrarySummary } from './librarySummary'

/**
 * The key of the library as earlier versions saved it: JSON text. Backups contain this text, but not `steamDb`, so the
 * CSV import adds its games to both. The price tool moves them to `steamDb`, and deletes the text: backups then lack
 * the library.
 */
export const LEGACY_LIBRARY = 'solvane_steam_library_v1'

const readIds = (list: unknown) => (Array.isArray(list) ? list.flatMap((id) => readAppId(id) ?? []) : [])

/** Returns empty lists if there is no legacy library. An unreadable one is set aside, as callers may replace it. */
export function readLegacyLibrary(): LibraryIds {
  const text = readText(LEGACY_LIBRARY)
  const library = parseJson(text)
  const { owned, wishlist } = isRecord(library) ? library : {}
  if (text && ![owned, wishlist].some(Array.isArray)) {
    console.error('Failed to migrate legacy steam library: its text is unreadable')
    setAside(LEGACY_LIBRARY, text)
  }
  return { owned: readIds(owned), wishlist: readIds(wishlist) }
}

/**
 * Copies the legacy library to `steamDb`: a restored backup contains only the former. Screens that read the library
 * call this first. Resolves to `false` if there is no legacy library, or saving fails.
 */
export async function copyLegacyLibrary(): Promise<boolean> {
  if (!readText(LEGACY_LIBRARY)) return false
  const { owned, wishlist } = readLegacyLibrary()
  try {
    const known = await readLibrarySummary()
    await saveLibraryIds({
      owned: owned.filter((id) => !known.owned.has(id) && !wishlist.includes(id)),
      wishlist: wishlist.filter((id) => !known.wishlist.has(id)),
    })
    return true
  } catch (error) {
    console.error('Failed to migrate legacy steam library', error)
    return false
  }
}
