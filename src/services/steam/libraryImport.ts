/** Imports Steam libraries, game lists and backups. Runs in a worker, or on the main thread if the worker fails. */

import { isRecord, parseJsonOrThrow } from '@/platform/storedValue'
import { findSteamLibrary, type LibraryIds } from './libraryText'
import { type DBLibraryItem, type LibraryStatus, steamDb } from './steamDb'
import { transformListEntry } from './steamGames'

/** Called after each batch with the number of entries done. */
export type ImportProgress = (done: number, total: number) => void

export const toPercent = (done: number, total: number) => Math.min(100, Math.round((done / total) * 100))

const LIBRARY_BATCH_SIZE = 100

export function toLibraryItems(ids: readonly number[], status: LibraryStatus): DBLibraryItem[] {
  const now = new Date().toISOString()
  return ids.map((id) => ({ id, status, addedAt: now, lastSync: now }))
}

/** Adds games to the library. A game that is in both lists becomes a wishlist entry, as that is saved last. */
export async function saveLibraryIds({ owned, wishlist }: LibraryIds, report?: ImportProgress): Promise<void> {
  const items = [...toLibraryItems(owned, 'owned'), ...toLibraryItems(wishlist, 'wishlist')]
  for (let start = 0; start < items.length; start += LIBRARY_BATCH_SIZE) {
    const batch = items.slice(start, start + LIBRARY_BATCH_SIZE)
    await steamDb.saveLibraryBatch(batch)
    report?.(start + batch.length, items.length)
  }
}

const INVALID_JSON = 'JSON 格式错误，无法解析'
export const NO_GAME_LIST = '未在 JSON 中找到有效的游戏列表'

type LibraryFile =
  { kind: 'backup'; backup: unknown } | { kind: 'library'; ids: LibraryIds } | { kind: 'games'; list: unknown }

export function readLibraryFile(text: string): LibraryFile {
  let value: unknown
  try {
    value = parseJsonOrThrow(text)
  } catch {
    throw new Error(INVALID_JSON)
  }
  if (!isRecord(value)) return { kind: 'games', list: value }
  const isBackup = value.version && isRecord(value.data) && (value.data.games || value.data.myLibrary)
  if (isBackup) return { kind: 'backup', backup: value }
  const ids = value.rgOwnedApps || value.rgWishlist ? findSteamLibrary(text) : undefined
  return ids ? { kind: 'library', ids } : { kind: 'games', list: findGameList(value) }
}

const LIST_NAMES = ['data', 'list', 'items', 'apps', 'games', 'result']

function findGameList(value: Readonly<Record<string, unknown>>): unknown {
  const list = LIST_NAMES.map((name) => value[name]).find(Boolean) ?? []
  return isRecord(list) ? (Object.values(list).find(Array.isArray) ?? []) : list
}

/** Restores a backup that `steamDb.exportData` created. */
export async function restoreLibraryBackup(backup: unknown): Promise<void> {
  try {
    await steamDb.restoreBackup(backup)
  } catch (error) {
    // A `DOMException` means that saving failed, not that the backup is invalid.
    throw error instanceof DOMException ? error : new Error(INVALID_JSON)
  }
}

/** Merges a list of games into the catalogue. */
export async function saveGameList(list: readonly unknown[], batchSize: number, report: ImportProgress): Promise<void> {
  let savedCount = 0
  for (let start = 0; start < list.length; start += batchSize) {
    const batch = list.slice(start, start + batchSize)
    const games = batch.flatMap((entry) => transformListEntry(entry) ?? [])
    if (games.length > 0) await steamDb.mergeGamesBatch(games, { fromFile: true })
    savedCount += games.length
    report(start + batch.length, list.length)
  }
  if (savedCount === 0) throw new Error(NO_GAME_LIST)
}
