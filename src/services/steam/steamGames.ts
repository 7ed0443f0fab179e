/** Converts the games of all sources to records, and merges them into stored ones. */

import { isRecord } from '@/platform/storedValue'
import { parseNumber, readWholePrice } from '@/utils/numbers'
import { type RegionPrice, STEAM_REGIONS } from './regions'

/** A game in the catalogue. Prices are in yuan, discounts and the rating in percent. */
export type DBGame = {
  /** The Steam app id. */
  id: number
  /** The Chinese name if it is known. */
  name: string
  englishName?: string
  /** The edition, such as 标准版. */
  version?: string
  /** In the Chinese store. 0 if the game is free, `null` if it is not sold there. */
  currentPrice?: number | null
  originalPrice?: number | null
  discount?: number
  /** 0 if it is unknown. */
  highestDiscount?: number
  rating?: number
  ratingCount?: number
  /** Across the Chinese store and all regions. */
  lowestPrice?: number
  /** The index of the cheapest region in `STEAM_REGIONS`; −1 if that is China. */
  lowestIndex?: number
  cover?: string
  category?: string
  genres?: string[]
  tags?: string[]
  developers?: string[]
  publishers?: string[]
  provider?: string
  description?: string
  lastUpdate?: string
  prices?: RegionPrice[]
  /** Little more than the id is known. The next look-up fetches the rest. */
  isStub?: boolean
  /** Set in some imported records; details from the Steam store reset them. The library is `myLibrary` in `steamDb`. */
  owned?: boolean
  wishlist?: boolean
  searchTokens?: string[]
}

/** Data from outside, not yet validated. */
type RawGame = { [Field in keyof DBGame]?: unknown }
type RawRecord = Readonly<Record<string, unknown>>

const toPlaceholderName = (id: number) => `AppID: ${id}`

// --- validated fields ---------------------------------------------------------------------------------------------

export const readAmount = (value: unknown): number | undefined => {
  if (typeof value === 'string') return parseNumber(value)
  return typeof value === 'number' && Number.isFinite(value) ? value : undefined
}

/** Accepts app ids as numbers or texts. */
export function readAppId(value: unknown): number | undefined {
  const id = readAmount(value)
  return id !== undefined && Number.isSafeInteger(id) && id > 0 ? id : undefined
}

/** "-75%" is a discount of 75. */
function readDiscount(value: unknown): number | undefined {
  const amount = readAmount(typeof value === 'string' ? value.replace('%', '') : value)
  return amount === undefined ? undefined : Math.abs(amount)
}

const readText = (value: unknown) => (typeof value === 'string' ? value : undefined)
const readFlag = (value: unknown) => (typeof value === 'boolean' ? value : undefined)
const readPrice = (value: unknown) => (typeof value === 'string' ? readWholePrice(value) : readAmount(value))
const readPriceOrNull = (value: unknown) => (value === null ? null : readPrice(value))
const readTexts = (value: unknown) =>
  Array.isArray(value) ? value.filter((text): text is string => typeof text === 'string' && !!text.trim()) : undefined

/**
 * Accepts `RegionPrice` records, or pairs of display text and yuan in the order of `STEAM_REGIONS` (0: not sold). Omits
 * regions whose price in yuan is `null`.
 */
function toRegionPrices(value: unknown): RegionPrice[] | undefined {
  if (!Array.isArray(value)) return undefined
  return value.flatMap((entry, index) => {
    const isRegionPrice = isRecord(entry) && typeof entry.code === 'string'
    const pair: unknown[] = Array.isArray(entry) ? entry : []
    const [display, cny] = isRegionPrice ? [entry.display, entry.cny] : pair
    if (cny === null) return []
    const region = isRegionPrice
      ? { code: String(entry.code), name: readText(entry.name) ?? '未知' }
      : (STEAM_REGIONS[index] ?? { code: 'Unknown', name: '未知' })
    const price = withoutUndefined({ display: readText(display), cny: readPrice(cny) || undefined })
    return [{ ...region, ...price }]
  })
}

const FIELD_READERS: { readonly [Field in keyof DBGame]-?: (value: unknown) => DBGame[Field] | undefined } = {
  id: readAppId,
  name: readText,
  englishName: readText,
  version: readText,
  currentPrice: readPriceOrNull,
  originalPrice: readPriceOrNull,
  discount: readDiscount,
  highestDiscount: readDiscount,
  rating: readAmount,
  ratingCount: readAmount,
  lowestPrice: readPrice,
  lowestIndex: readAmount,
  cover: readText,
  category: readText,
  genres: readTexts,
  tags: readTexts,
  developers: readTexts,
  publishers: readTexts,
  provider: readText,
  description: readText,
  lastUpdate: readText,
  prices: toRegionPrices,
  isStub: readFlag,
  owned: readFlag,
  wishlist: readFlag,
  searchTokens: readTexts,
}

const withoutUndefined = <T extends object>(record: T): T =>
  Object.fromEntries(Object.entries(record).filter(([, value]) => value !== undefined)) as T

/** Drops fields of a wrong type; returns `undefined` if there is no valid id. */
export function toGame(raw: RawGame): DBGame | undefined {
  const fields = Object.entries(FIELD_READERS).map(([name, read]) => [name, read(raw[name as keyof DBGame])])
  const game: Partial<DBGame> = withoutUndefined(Object.fromEntries(fields))
  return game.id === undefined ? undefined : { ...game, id: game.id, name: game.name || toPlaceholderName(game.id) }
}

// --- prices -------------------------------------------------------------------------------------------------------

const hasRegionalPrice = ({ prices }: DBGame) => !!prices?.some(({ cny }) => cny !== undefined)

/** Marks a game without prices as a stub, so that the next look-up fetches them. */
const asStubWithoutPrice = (game: DBGame): DBGame =>
  game.currentPrice || hasRegionalPrice(game) ? game : { ...game, isStub: true }

// --- initial catalogue --------------------------------------------------------------------------------------------

/** A record of `public/data/steamgame.json`, whose names are short because the file is large. */
export type SteamSeedRecord = {
  /** The row number; not used. */
  i?: number
  id: number
  /** The name. */
  n: string
  /** The discount, such as "-75%", or empty. */
  d: string | number
  /** The rating. */
  r: number
  /** The number of ratings. */
  rc: number
  /** The current price. */
  cp: number | null
  /** The lowest price. */
  lp: number
  /** The index of the region with the lowest price. */
  li: number
  /** The difference between the current and the lowest price; not used. */
  df?: number
  /** All prices: a pair of display text and yuan for each region, or 0 if the game is not sold there. */
  ap: readonly (readonly [display: string, cny: number | null] | 0)[]
  /** The English name. */
  ne?: string
  /** The URL of the cover. */
  c: string
}

/** The first step of `transformSeed`. */
export function transformRawToDB(seed: SteamSeedRecord): DBGame {
  const discount = readDiscount(seed.d) ?? 0
  const undiscounted = seed.cp && discount > 0 ? seed.cp / (1 - discount / 100) : seed.cp
  return withoutUndefined<DBGame>({
    id: seed.id,
    name: seed.n,
    englishName: seed.ne,
    currentPrice: seed.cp,
    originalPrice: undiscounted || null,
    discount,
    highestDiscount: 0,
    rating: seed.r,
    ratingCount: seed.rc,
    lowestPrice: seed.lp,
    lowestIndex: seed.li,
    cover: seed.c,
    category: '未分类',
    genres: [],
    tags: [],
    provider: 'Steam',
    lastUpdate: new Date().toISOString(),
    prices: toRegionPrices(seed.ap),
    isStub: false,
  })
}

/** Converts a record of the initial catalogue. */
export const transformSeed = (seed: SteamSeedRecord) => asStubWithoutPrice(transformRawToDB(seed))

// --- lists of games -----------------------------------------------------------------------------------------------

/** Returns the first truthy value of these fields: 0 and an empty text count as missing. */
const firstOf = (record: RawRecord, ...names: string[]) => names.map((name) => record[name]).find(Boolean)

/** Converts a response of the price service. */
export function transformGames(response: unknown): DBGame[] {
  const lists = isRecord(response) ? [response.data, response.list, response.items] : [response]
  const list: unknown[] = lists.find(Array.isArray) ?? []
  return list.filter(isRecord).flatMap((item) => {
    const developers = readTexts(item.developers) ?? []
    const publishers = readTexts(item.publishers) ?? []
    const game = toGame({
      id: item.id,
      name: firstOf(item, 'n', 'name'),
      englishName: firstOf(item, 'ne', 'englishName'),
      currentPrice: firstOf(item, 'cp', 'currentPrice'),
      originalPrice: firstOf(item, 'op', 'originalPrice'),
      discount: firstOf(item, 'd', 'discount') ?? 0,
      highestDiscount: firstOf(item, 'h', 'highestDiscount') ?? 0,
      rating: firstOf(item, 'r', 'rating'),
      ratingCount: firstOf(item, 'rc', 'ratingCount'),
      lowestPrice: firstOf(item, 'lp', 'lowestPrice'),
      lowestIndex: item.li ?? item.lowestIndex,
      cover: firstOf(item, 'c', 'cover'),
      lastUpdate: firstOf(item, 't', 'lastUpdate') ?? new Date().toISOString(),
      developers,
      publishers,
      provider: readText(item.provider) || publishers[0] || developers[0] || 'Steam',
      prices: firstOf(item, 'ap', 'prices') ?? [],
    })
    return game ?? []
  })
}

/** Converts an entry of an imported game list; `undefined` if it has no app id. */
export function transformListEntry(entry: unknown): DBGame | undefined {
  if (!isRecord(entry)) return undefined
  const game = toGame({
    id: firstOf(entry, 'id', 'appid'),
    name: firstOf(entry, 'n', 'name') ?? 'Unknown',
    currentPrice: firstOf(entry, 'cp', 'price') ?? null,
    originalPrice: firstOf(entry, 'op', 'original_price') ?? null,
    discount: firstOf(entry, 'd') ?? 0,
    highestDiscount: firstOf(entry, 'h') ?? 0,
    lastUpdate: firstOf(entry, 't') ?? new Date().toISOString(),
    prices: Array.isArray(entry.ap) ? entry.ap : [],
    tags: Array.isArray(entry.tags) ? entry.tags : [],
  })
  return game && asStubWithoutPrice(game)
}

// --- the Steam store's own details --------------------------------------------------------------------------------

const readDescriptions = (list: unknown) =>
  Array.isArray(list) ? list.filter(isRecord).map(({ description }) => description) : []

/** Prices of the Steam store are in hundredths of a yuan. */
const fromHundredths = (value: unknown) => {
  const amount = readAmount(value)
  return amount === undefined ? null : amount / 100
}

/** Converts an entry of the store's response; `undefined` if the store doesn't know the game. */
export function transformStoreDetails(id: number, entry: unknown): DBGame | undefined {
  if (!isRecord(entry) || entry.success !== true || !isRecord(entry.data)) return undefined
  const { data } = entry
  const price = isRecord(data.price_overview) ? data.price_overview : {}
  const developers = readTexts(data.developers) ?? []
  const publishers = readTexts(data.publishers) ?? []
  return toGame({
    id,
    name: data.name,
    currentPrice: data.is_free === true ? 0 : fromHundredths(price.final),
    originalPrice: fromHundredths(price.initial),
    discount: price.discount_percent ?? 0,
    highestDiscount: 0,
    lastUpdate: new Date().toISOString(),
    prices: [],
    genres: readDescriptions(data.genres),
    tags: readDescriptions(data.categories),
    developers,
    publishers,
    provider: publishers[0] ?? developers[0] ?? 'Steam',
    description: data.short_description || data.about_the_game,
    owned: false,
    wishlist: false,
  })
}

// --- merging records ----------------------------------------------------------------------------------------------

const NO_DETAILS = '暂无详情，搜索该游戏名可同步更新其属性'

/** Shown for a game in the library that is missing in the catalogue. */
export const placeholderGame = (id: number): DBGame => ({
  id,
  name: toPlaceholderName(id),
  currentPrice: null,
  originalPrice: null,
  discount: 0,
  highestDiscount: 0,
  lastUpdate: '未知',
  prices: [],
  description: NO_DETAILS,
  isStub: true,
})

const CHINESE = /\p{Script=Han}/u

const PLACEHOLDERS: ReadonlySet<unknown> = new Set(['', 'Unknown', 'Steam', '未分类', NO_DETAILS])

/** Whether a field contains a real value, not a placeholder. */
function hasRealValue(game: DBGame, field: string): boolean {
  const value: unknown = game[field as keyof DBGame]
  if (value === undefined || value === null || PLACEHOLDERS.has(value)) return false
  // The second placeholder is that of imported CSV files.
  if (field === 'name') return value !== toPlaceholderName(game.id) && value !== `Steam Game ${game.id}`
  if (field === 'prices') return hasRegionalPrice(game)
  return !Array.isArray(value) || value.length > 0
}

/**
 * Merges new data into a stored record. If the new data has no price, the stored one is removed, as the game is no
 * longer sold. Files are an exception: they often lack prices.
 */
export function mergeGame(stored: DBGame | undefined, game: DBGame, { fromFile = false } = {}): DBGame {
  if (!stored) return game
  const realValues = Object.fromEntries(Object.entries(game).filter(([field]) => hasRealValue(game, field)))
  const priceSource = fromFile && game.currentPrice == null ? stored : game
  const {
    // Only the Steam store reports that a game is free.
    currentPrice = stored.currentPrice === 0 ? 0 : null,
    originalPrice = null,
    discount = 0,
  } = priceSource
  const highestKnown = Math.max(stored.highestDiscount ?? 0, game.highestDiscount ?? 0)
  const merged: DBGame = {
    ...game,
    ...stored,
    ...realValues,
    currentPrice,
    originalPrice,
    discount,
    // An unknown value (0) stays unknown: earlier discounts may have been higher than the current one.
    highestDiscount: highestKnown && Math.max(highestKnown, stored.discount ?? 0, discount),
    isStub: !!stored.isStub && !!game.isStub,
  }
  // Keeps the Chinese name, by which users search: not every source has it.
  if (CHINESE.test(stored.name) && !CHINESE.test(merged.name)) {
    merged.englishName ??= merged.name
    merged.name = stored.name
  }
  if (!merged.isStub && merged.description === NO_DETAILS) delete merged.description
  const isLowestUnchanged =
    currentPrice === null || merged.lowestPrice === undefined || merged.lowestPrice <= currentPrice
  return isLowestUnchanged ? merged : { ...merged, lowestPrice: currentPrice, lowestIndex: -1 }
}
