/** Parses, caches and exports the games of a publisher from the statistics service. */

import {
  array,
  fallback,
  type InferOutput,
  isoTimestamp,
  minLength,
  number,
  object,
  optional,
  parse,
  pipe,
  safeParse,
  string,
  unknown,
} from 'valibot'
import { readText, writeCachedText } from '@/platform/keyValueStore'
import { isRecord, parseJson, parseJsonOrThrow } from '@/platform/storedValue'
import { toCsvText } from '@/utils/csv'
import { countOccurrences } from '@/utils/lists'
import type { Vendor } from './vendors'

const Text = fallback(optional(string()), undefined)
/** Amounts that are sent as texts are ignored. */
const Amount = fallback(optional(number()), undefined)

/** The fields are also the columns of exported files, in this order. */
const VendorGameSchema = object({
  appid: number(),
  name: string(),
  developer: Text,
  publisher: Text,
  /** Genres, separated by commas. */
  genre: Text,
  /** The number of owners, as a range. */
  owners: Text,
  scoreRank: optional(unknown()),
  /** In US cents, like `initialPrice`. */
  price: Amount,
  initialPrice: Amount,
  discount: fallback(number(), 0),
})
export type VendorGame = InferOutput<typeof VendorGameSchema>

/** The lower end of a range such as "5,000,000 .. 10,000,000". */
export const parseOwnersLowerBound = (owners = '') => Number(owners.split('..')[0]!.replace(/[^0-9]/g, ''))

/** Parses a response. The games with the most owners come first. Throws if there are none. */
export function parseVendorGames(text: string): VendorGame[] {
  const response = parseJsonOrThrow(text)
  if (!isRecord(response) || Object.keys(response).length === 0) throw new Error('Empty or invalid data received')
  const games = Object.entries(response)
    .filter(([key]) => Number.isFinite(Number(key)))
    .map(([key, fields]) => toVendorGame(key, isRecord(fields) ? fields : {}))
  if (games.length === 0) throw new Error('No valid games found in response')
  return games.sort((a, b) => parseOwnersLowerBound(b.owners) - parseOwnersLowerBound(a.owners))
}

const toVendorGame = (key: string, fields: Record<string, unknown>): VendorGame =>
  parse(VendorGameSchema, {
    ...fields,
    appid: Number(key),
    name: (typeof fields.name === 'string' && fields.name) || `App ${key}`,
    scoreRank: fields.score_rank,
    initialPrice: fields.initialprice,
  })

// --- cache --------------------------------------------------------------------------------------------------------

const CacheSchema = object({
  updatedAt: pipe(string(), isoTimestamp()),
  games: pipe(array(VendorGameSchema), minLength(1)),
})

const getCacheKey = ({ id }: Vendor) => `solvane_vendor_games_cache_v1:${id}`

export function cacheVendorGames(vendor: Vendor, games: readonly VendorGame[]) {
  const cached = { vendorId: vendor.id, updatedAt: new Date().toISOString(), games }
  writeCachedText(getCacheKey(vendor), JSON.stringify(cached))
}

export function readVendorCache(vendor: Vendor) {
  const cached = safeParse(CacheSchema, parseJson(readText(getCacheKey(vendor))))
  return cached.success ? cached.output : undefined
}

// --- search, statistics and export --------------------------------------------------------------------------------

export function searchVendorGames(games: readonly VendorGame[], search: string): readonly VendorGame[] {
  const wanted = search.trim().toLowerCase()
  return games.filter(({ name, genre, publisher, developer }) =>
    [name, genre, publisher, developer].join(' ').toLowerCase().includes(wanted),
  )
}

export const NO_GENRE = '未分类'
export const MAX_GENRES = 12

/** The genres with the most games; a game counts for each of its genres. */
export function countGenres(games: readonly VendorGame[]): [genre: string, count: number][] {
  const genres = games.flatMap(({ genre = '' }) => {
    const names = genre
      .split(',')
      .map((name) => name.trim())
      .filter(Boolean)
    return names.length > 0 ? names : [NO_GENRE]
  })
  return [...countOccurrences(genres)].sort(([, a], [, b]) => b - a).slice(0, MAX_GENRES)
}

const COLUMNS = Object.keys(VendorGameSchema.entries) as (keyof VendorGame)[]

/** Prevents CSV injection: spreadsheets run cells that begin like a formula, and these texts are untrusted. */
const asPlainCell = (value: unknown) =>
  typeof value === 'number' ? value : String(value ?? '').replace(/^(?=[=+\-@])/, "'")

export const formatVendorGamesCsv = (games: readonly VendorGame[]) =>
  toCsvText([COLUMNS, ...games.map((game) => COLUMNS.map((column) => asPlainCell(game[column])))])

/** Replaces characters that are not allowed in file names. */
export const getExportName = ({ name }: Vendor) =>
  `${name.replace(/\s+/g, '_').replace(/[\\/:*?"<>|]/g, '_')}_vendor_games.csv`
