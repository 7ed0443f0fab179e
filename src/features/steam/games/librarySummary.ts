import { steamDb } from '@/services/steam/steamDb'

export type LibrarySummary = {
  counts: { owned: number; wishlist: number; all: number }
  owned: ReadonlySet<number>
  wishlist: ReadonlySet<number>
}

export const EMPTY_LIBRARY: LibrarySummary = {
  counts: { owned: 0, wishlist: 0, all: 0 },
  owned: new Set(),
  wishlist: new Set(),
}

export async function readLibrarySummary(): Promise<LibrarySummary> {
  const [owned, wishlist] = await Promise.all([steamDb.getLibraryIds('owned'), steamDb.getLibraryIds('wishlist')])
  return {
    counts: { owned: owned.length, wishlist: wishlist.length, all: owned.length + wishlist.length },
    owned: new Set(owned),
    wishlist: new Set(wishlist),
  }
}
