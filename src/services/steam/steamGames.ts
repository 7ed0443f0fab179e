import { isRecord } from '@/platform/storedValue'
import { parseNumber, readWholePrice } from '@/utils/numbers'
import { type RegionPrice, STEAM_REGIONS } from './regions'

/** The one place where what a source tells of a game becomes a record. */

/** A game of the catalogue. Prices are in yuan, discounts and the rating in percent. */
export type DBGame = {
  /** Its app id. */
  id: number
  /** The Chinese name where there is one. */
  name: string
  englishName?: string
  /** The edition. */
  version?: string
  /** In the Chinese store; 0 where it is free, null where it is not sold. */
  currentPrice?: number | null
  originalPrice?: number | null
  discount?: number
  /** 0 when none is on record. */
  highestDiscount?: number
  rating?: number
  ratingCount?: number
  /** Over the Chinese store and all regions. */
  lowestPrice?: number
  /** The cheapest of `STEAM_REGIONS`; −1 when China is. */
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
  /** Little more than the id is known; the next look-up asks for the rest. */
  isStub?: boolean
  owned?: boolean
  wishlist?: boolean
  searchTokens?: string[]
}

/** What a source says, still unchecked. */
type RawGame = { [Field in keyof DBGame]?: unknown }
type RawRecord = Readonly<Record<string, unknown>>

const nameById = (id: number) => `AppID: ${id}`

// --- checked fields -----------------------------------------------------------------------------------------------

export const readAmount = (value: unknown): number | undefined => {
  if (typeof value === 'string') return parseNumber(value)
  return typeof value === 'number' && Number.isFinite(value) ? value : undefined
}

/** An app id, also one that arrives as text. */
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
const readPriceOrNone = (value: unknown) => (value === null ? null : readPrice(value))
const readTexts = (value: unknown) =>
  Array.isArray(value) ? value.filter((text): text is string => typeof text === 'string' && !!text.trim()) : undefined

/** A list of pairs of the shown price and its yuan, in the order of the regions; a 0 stands for no price. */
function toRegionPrices(value: unknown): RegionPrice[] | undefined {
  if (!Array.isArray(value)) return undefined
  return value.flatMap((entry, index) => {
    const isNamed = isRecord(entry) && typeof entry.code === 'string'
    const [display, cny] = isNamed ? [entry.display, entry.cny] : Array.isArray(entry) ? entry : []
    if (cny === null) return []
    const region = isNamed
      ? { code: String(entry.code), name: readText(entry.name) ?? '未知' }
      : (STEAM_REGIONS[index] ?? { code: 'Unknown', name: '未知' })
    const price = withoutGaps({ display: readText(display), cny: readPrice(cny) || undefined })
    return [{ ...region, ...price }]
  })
}

const FIELDS: { readonly [Field in keyof DBGame]-?: (value: unknown) => DBGame[Field] | undefined } = {
  id: readAppId,
  name: readText,
  englishName: readText,
  version: readText,
  currentPrice: readPriceOrNone,
  originalPrice: readPriceOrNone,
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

const withoutGaps = <T extends object>(record: T): T =>
  Object.fromEntries(Object.entries(record).filter(([, value]) => value !== undefined)) as T

/** A record in which every field has its type; one that has another counts as absent. Without an id there is none. */
export function toGame(raw: RawGame): DBGame | undefined {
  const fields = Object.entries(FIELDS).map(([name, read]) => [name, read(raw[name as keyof DBGame])])
  const game: Partial<DBGame> = withoutGaps(Object.fromEntries(fields))
  return game.id === undefined ? undefined : { ...game, id: game.id, name: game.name || nameById(game.id) }
}

// --- prices -------------------------------------------------------------------------------------------------------

const hasRegionalPrice = ({ prices }: DBGame) => !!prices?.some(({ cny }) => cny !== undefined)

/** A catalogue names thousands of games of which it knows no price; the next look-up shall ask for them. */
const asStubWithoutPrice = (game: DBGame): DBGame =>
  game.currentPrice || hasRegionalPrice(game) ? game : { ...game, isStub: true }

// --- the catalogue that comes with the application ----------------------------------------------------------------

/** A price is a pair of the shown text and its yuan, or 0 where the game is not sold. */
export type SteamSeedRecord = {
  i?: number
  id: number
  n: string
  /** Such as "-75%", or empty. */
  d: string | number
  r: number
  rc: number
  cp: number | null
  lp: number
  li: number
  df?: number
  ap: readonly (readonly [display: string, cny: number | null] | 0)[]
  ne?: string
  c: string
}

export function transformRawToDB(seed: SteamSeedRecord): DBGame {
  const discount = typeof seed.d === 'number' ? seed.d : Math.abs(Number.parseInt(seed.d.replace('%', ''), 10)) || 0
  const undiscounted = seed.cp && discount > 0 ? seed.cp / (1 - discount / 100) : seed.cp
  return withoutGaps({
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

export const fromSeed = (seed: SteamSeedRecord) => asStubWithoutPrice(transformRawToDB(seed))

// --- lists of games -----------------------------------------------------------------------------------------------

/** The first of these members that says anything; 0 and an empty text say nothing. */
const firstOf = (record: RawRecord, ...names: string[]) => names.map((name) => record[name]).find(Boolean)

/** An answer of the price service. */
export function transformGames(answer: unknown): DBGame[] {
  const lists = isRecord(answer) ? [answer.data, answer.list, answer.items] : [answer]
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

/** An entry of a game list from a file. */
export function fromGameList(entry: unknown): DBGame | undefined {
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

const describe = (list: unknown) =>
  Array.isArray(list) ? list.filter(isRecord).map(({ description }) => description) : []

const fromHundredths = (value: unknown) => {
  const amount = readAmount(value)
  return amount === undefined ? null : amount / 100
}

/** One entry of the store's answer; there is no game where the store knows none. */
export function fromStoreDetails(id: number, entry: unknown): DBGame | undefined {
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
    genres: describe(data.genres),
    tags: describe(data.categories),
    developers,
    publishers,
    provider: publishers[0] ?? developers[0] ?? 'Steam',
    description: data.short_description || data.about_the_game,
    owned: false,
    wishlist: false,
  })
}

// --- one record over another --------------------------------------------------------------------------------------

const NO_DETAILS = '暂无详情，搜索该游戏名可同步更新其属性'

/** Stands in for a game of the library of which nothing is known. */
export const placeholderGame = (id: number): DBGame => ({
  id,
  name: nameById(id),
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

const STAND_INS: ReadonlySet<unknown> = new Set(['', 'Unknown', 'Steam', '未分类', NO_DETAILS])

/** Whether a source says something with a field, or only fills it. */
function isGiven(game: DBGame, field: string): boolean {
  const value: unknown = game[field as keyof DBGame]
  if (value === undefined || value === null || STAND_INS.has(value)) return false
  if (field === 'name') return value !== nameById(game.id) && value !== `Steam Game ${game.id}`
  if (field === 'prices') return hasRegionalPrice(game)
  return !Array.isArray(value) || value.length > 0
}

/**
 * The stored record with what a source tells now laid over it. Prices come from the source, also where there is none any
 * more; a file that names no price leaves them as they are.
 */
export function layOver(stored: DBGame | undefined, game: DBGame, { fromFile = false } = {}): DBGame {
  if (!stored) return game
  const given = Object.fromEntries(Object.entries(game).filter(([field]) => isGiven(game, field)))
  const {
    // Only the Steam store knows that a game is free.
    currentPrice = stored.currentPrice === 0 ? 0 : null,
    originalPrice = null,
    discount = 0,
  } = fromFile && game.currentPrice == null ? stored : game
  const deepest = Math.max(stored.highestDiscount ?? 0, game.highestDiscount ?? 0)
  const joined: DBGame = {
    ...game,
    ...stored,
    ...given,
    currentPrice,
    originalPrice,
    discount,
    // An unknown low stays unknown: a sale alone doesn't tell how deep earlier ones were.
    highestDiscount: deepest && Math.max(deepest, stored.discount ?? 0, discount),
    isStub: !!stored.isStub && !!game.isStub,
  }
  // By its Chinese name a game is searched for, and not every source knows it.
  if (CHINESE.test(stored.name) && !CHINESE.test(joined.name)) {
    joined.englishName ??= joined.name
    joined.name = stored.name
  }
  if (!joined.isStub && joined.description === NO_DETAILS) delete joined.description
  if (currentPrice === null || joined.lowestPrice === undefined || joined.lowestPrice <= currentPrice) return joined
  return { ...joined, lowestPrice: currentPrice, lowestIndex: -1 }
}
