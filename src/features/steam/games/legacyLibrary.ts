import { readText, removeText } from '@/platform/keyValueStore'
import { isRecord, parseJsonOrThrow, setAside } from '@/platform/storedValue'
import { saveLibraryIds } from '@/services/steam/libraryImport'
import type { LibraryIds } from '@/services/steam/libraryText'
import { readAppId } from '@/services/steam/steamGames'

/** The key of the library that earlier versions saved as JSON text. The CSV import still adds to it. */
export const LEGACY_LIBRARY = 'solvane_steam_library_v1'

/** Throws if the text contains no library. Callers then save a copy (`setAside`) before they overwrite it. */
export function parseLegacyLibrary(text: string): LibraryIds {
  const library = parseJsonOrThrow(text)
  const readIds = (list: unknown) => (Array.isArray(list) ? list.flatMap((id) => readAppId(id) ?? []) : [])
  const { owned, wishlist } = isRecord(library) ? library : {}
  if (![owned, wishlist].some(Array.isArray)) throw new Error('The text contains no library')
  return { owned: readIds(owned), wishlist: readIds(wishlist) }
}

/** Moves the legacy library into `steamDb`. Screens that read the library call this first. */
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
