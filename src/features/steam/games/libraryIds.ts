import { steamDb } from '@/services/steam/steamDb'

export type LibraryIds = {
  counts: { owned: number; wishlist: number; all: number }
  owned: ReadonlySet<number>
  wishlist: ReadonlySet<number>
}

export const NO_LIBRARY: LibraryIds = {
  counts: { owned: 0, wishlist: 0, all: 0 },
  owned: new Set(),
  wishlist: new Set(),
}

/** What is owned and wished for. Where there is no library yet, all games are those of the catalogue. */
export async function readLibraryIds(): Promise<LibraryIds> {
  const [owned, wishlist] = await Promise.all([steamDb.getLibraryIds('owned'), steamDb.getLibraryIds('wishlist')])
  const all = owned.length + wishlist.length || (await steamDb.getGamesCount())
  return {
    counts: { owned: owned.length, wishlist: wishlist.length, all },
    owned: new Set(owned),
    wishlist: new Set(wishlist),
  }
}
