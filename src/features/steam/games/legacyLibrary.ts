import { readText, removeText } from '@/platform/keyValueStore'
import { isRecord, parseJsonOrThrow, setAside } from '@/platform/storedValue'
import { saveLibraryIds } from '@/services/steam/libraryImport'
import type { LibraryIds } from '@/services/steam/libraryText'
import { readAppId } from '@/services/steam/steamGames'

/** The library as a text, as earlier versions saved it. The CSV import still adds to it. */
export const LEGACY_LIBRARY = 'solvane_steam_library_v1'

/** Throws if the text holds no library. Callers then set it aside before they overwrite it. */
export function parseLegacyLibrary(text: string): LibraryIds {
  const library = parseJsonOrThrow(text)
  const readIds = (list: unknown) => (Array.isArray(list) ? list.flatMap((id) => readAppId(id) ?? []) : [])
  const { owned, wishlist } = isRecord(library) ? library : {}
  if (![owned, wishlist].some(Array.isArray)) throw new Error('The text holds no library')
  return { owned: readIds(owned), wishlist: readIds(wishlist) }
}

/** Moves the legacy library into the store. Every screen that reads the library calls it first. */
export async function moveLegacyLibrary() {
  const text = readText(LEGACY_LIBRARY)
  if (!text) return
  let ids: ReturnType<typeof parseLegacyLibrary>
  try {
    ids = parseLegacyLibrary(text)
  } catch (error) {
    console.error('Failed to migrate legacy steam library', error)
    setAside(LEGACY_LIBRARY, text)
    void removeText(LEGACY_LIBRARY)
    return
  }
  try {
    await saveLibraryIds(ids)
    void removeText(LEGACY_LIBRARY)
  } catch (error) {
    // The text stays, and is moved the next time a screen opens.
    console.error('Failed to migrate legacy steam library', error)
  }
}
