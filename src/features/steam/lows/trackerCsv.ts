/** Exports and imports the tracked games as CSV. */

import { saveCsvFile } from '@/platform/csvFiles'
import { getExportDate } from '@/services/backup/backup'
import { type CsvRow, parseCSV } from '@/services/knowledge/knowledgeRows'
import { toCsvText } from '@/utils/csv'
import { readPriceText } from '@/utils/numbers'
import {
  DATE_TEXT_PATTERN,
  DISCOUNT_RATE_OPTIONS,
  type DiscountHistory,
  formatDayOrDash,
  GAME_VERSION_OPTIONS,
  type GamePublisher,
  normalizeDiscountRate,
  STANDARD_VERSION,
  type TrackedGame,
  toIsoOrNull,
  undefinedIfEmpty,
} from './trackedGames'
import { createRecordId, type Tracker } from './trackerStore'

// --- export -------------------------------------------------------------------------------------------------------

/** The flags, with their names in exported files and the words that users write. */
const STATUS_WORDS = [
  ['isInLibrary', 'in_library', '已入库'],
  ['isFamilyShared', 'family_library', '家庭库'],
  ['isCharityBundle', 'charity_bundle'],
] as const
type StatusFlags = Pick<TrackedGame, (typeof STATUS_WORDS)[number][0]>

export const formatTrackerStatus = (game: StatusFlags) =>
  STATUS_WORDS.flatMap(([flag, word]) => (game[flag] ? [word] : [])).join('|') || 'none'

/** Imports ignore the flag for a bundle, which has its own column. */
export const parseTrackerStatus = (text: string) =>
  Object.fromEntries(
    STATUS_WORDS.map(([flag, ...words]) => [flag, words.some((word) => text.includes(word))]),
  ) as StatusFlags

type Column = [header: string, write: (game: TrackedGame, publisherName: string) => string | number | null]
const STATUS_COLUMN = '入库状态'
const BUNDLE_COLUMN = '是否进包'
const COLUMNS: readonly Column[] = [
  ['发行商', (_, publisherName) => publisherName],
  ['游戏名称', ({ name }) => name],
  ['游戏版本', ({ version }) => version],
  ['上市日期', ({ releaseDate }) => formatDayOrDash(releaseDate)],
  ['游戏原价', ({ originalPrice }) => originalPrice],
  ['入库日期', ({ entryDate }) => formatDayOrDash(entryDate)],
  ['入价', ({ entryPrice }) => entryPrice],
  [STATUS_COLUMN, formatTrackerStatus],
  ['折扣率', ({ discountRate }) => discountRate],
  ['首次折扣日期', ({ firstDiscountDate }) => formatDayOrDash(firstDiscountDate)],
  [BUNDLE_COLUMN, ({ isCharityBundle }) => (isCharityBundle ? '是' : '否')],
  ['进包日期', ({ bundleEntryDate }) => formatDayOrDash(bundleEntryDate)],
]

/** Returns a function that finds the publisher's name of a game; 未知 if the publisher was deleted. */
function createPublisherNameLookup(publishers: readonly GamePublisher[]) {
  const names = new Map(publishers.map(({ id, name }) => [id, name]))
  return ({ publisherId }: TrackedGame) => names.get(publisherId) ?? '未知'
}

export function formatTrackedGamesCsv(games: readonly TrackedGame[], publishers: readonly GamePublisher[]): string {
  const getPublisherName = createPublisherNameLookup(publishers)
  const rows = games.map((game) => COLUMNS.map(([, write]) => write(game, getPublisherName(game))))
  return toCsvText([COLUMNS.map(([header]) => header), ...rows])
}

export const exportTrackedGamesCsv = (games: readonly TrackedGame[], publishers: readonly GamePublisher[]) =>
  saveCsvFile(`game-lowprice-${getExportDate()}.csv`, formatTrackedGamesCsv(games, publishers))

// --- parsing rows -------------------------------------------------------------------------------------------------

/** A row, or the merged rows of one game. */
type ImportedTrackedGame = {
  publisherName: string
  gameName: string
  version: string
  releaseDate: string | null
  originalPrice: number
  entryDate: string | null
  entryPrice: number | null
  status: string
  discountHistory: DiscountHistory
  firstDiscountDate: string | null
  latestDiscountRate: string
  isCharityBundle: boolean
  bundleEntryDate: string | null
}

/** The first cell of these columns that isn't empty. */
export const getCsvCell = (row: CsvRow, ...headers: string[]) =>
  headers.map((header) => row.get(header)?.trim()).find(Boolean) ?? ''

function readRow(row: CsvRow): ImportedTrackedGame {
  const readDay = (header: string) => toIsoOrNull(getCsvCell(row, header))
  const latestDiscountRate = normalizeDiscountRate(getCsvCell(row, '折扣率'))
  const firstDiscountDate = readDay('首次折扣日期')
  return {
    publisherName: getCsvCell(row, '发行商', '发行商名称'),
    gameName: getCsvCell(row, '游戏名称', '游戏名'),
    version: getCsvCell(row, '游戏版本'),
    releaseDate: readDay('上市日期'),
    originalPrice: readPriceText(getCsvCell(row, '游戏原价')) ?? 0,
    entryDate: readDay('入库日期'),
    entryPrice: readPriceText(getCsvCell(row, '入价')) ?? null,
    status: getCsvCell(row, STATUS_COLUMN),
    discountHistory: latestDiscountRate && firstDiscountDate ? { [latestDiscountRate]: firstDiscountDate } : {},
    firstDiscountDate,
    latestDiscountRate,
    isCharityBundle: getCsvCell(row, BUNDLE_COLUMN) === '是',
    bundleEntryDate: readDay('进包日期'),
  }
}

/** The version from its column, otherwise from the end of the game's name. */
function findVersion({ version, gameName }: ImportedTrackedGame): string {
  if (version && !DATE_TEXT_PATTERN.test(version)) return version
  const endings = [':', ' ']
    .filter((mark) => gameName.includes(mark))
    .map((mark) => gameName.split(mark).at(-1)!.trim())
  return endings.find((ending) => ending.endsWith('版')) ?? STANDARD_VERSION
}

const toKey = (...parts: string[]) => parts.join('|||')

/**
 * Merges the rows of each game, in the order of their first rows. Rows belong to one game if they have the same version
 * column. A version at the end of the name only counts later, in `mergeGames`.
 */
function mergeRowsByGame(rows: readonly ImportedTrackedGame[]): ImportedTrackedGame[] {
  const games = new Map<string, ImportedTrackedGame>()
  for (const row of rows) {
    const key = toKey(row.publisherName, row.gameName, row.version || STANDARD_VERSION)
    const game = games.get(key)
    games.set(key, game ? mergeRow(game, row) : { ...row, version: findVersion(row) })
  }
  return [...games.values()]
}

/** Fills in empty cells from a later row. Price and rate are those of the later purchase, even if they are empty. */
function mergeRow(game: ImportedTrackedGame, row: ImportedTrackedGame): ImportedTrackedGame {
  const isLater = row.entryDate !== null && (game.entryDate === null || row.entryDate > game.entryDate)
  const isSameDay = row.entryDate === game.entryDate
  const { entryDate, entryPrice, latestDiscountRate } = isLater ? row : game
  return {
    ...game,
    releaseDate: game.releaseDate ?? row.releaseDate,
    originalPrice: game.originalPrice || row.originalPrice,
    entryDate,
    entryPrice: entryPrice ?? (isSameDay ? row.entryPrice : null),
    latestDiscountRate: latestDiscountRate || (isSameDay ? row.latestDiscountRate : ''),
    discountHistory: mergeDiscountHistory(game.discountHistory, row.discountHistory),
    firstDiscountDate: pickEarlierDate(game.firstDiscountDate, row.firstDiscountDate),
    status: game.status || row.status,
    isCharityBundle: game.isCharityBundle || row.isCharityBundle,
    bundleEntryDate: (row.isCharityBundle && row.bundleEntryDate) || game.bundleEntryDate,
  }
}

// --- merging stored and imported values ---------------------------------------------------------------------------

type Day = string | null

/** Stored dates have the same format, so they can be compared as strings. */
export const pickLaterDate = (stored: Day, imported: Day) => {
  if (stored && imported) return stored >= imported ? stored : imported
  return stored ?? imported
}

export const pickEarlierDate = (stored: Day, imported: Day) => {
  if (stored && imported) return stored <= imported ? stored : imported
  return stored ?? imported
}

/**
 * The price of the later purchase, or the imported one if both have the same day. An imported price without a day
 * doesn't replace the stored one.
 */
export function pickEntryPrice(stored: number | null, imported: number | null, storedDay: Day, importedDay: Day) {
  const isNewer = importedDay !== null && (storedDay === null || importedDay >= storedDay)
  return isNewer ? (imported ?? stored) : stored
}

/**
 * The rate at the later purchase. If the stored purchase has no day, the imported rate replaces the stored one, even
 * without a day. An imported price needs one.
 */
export function pickLatestDiscountRate(stored: string | null, imported: string, storedDay: Day, importedDay: Day) {
  const isNewer = storedDay === null || (importedDay !== null && importedDay >= storedDay)
  const rate = isNewer ? imported || stored : stored || imported
  return rate || null
}

/** Keeps the earlier day of each rate. */
export function mergeDiscountHistory(stored: DiscountHistory, imported: DiscountHistory): DiscountHistory {
  const days = Object.entries(imported).map(([rate, day]) => [rate, pickEarlierDate(stored[rate] ?? null, day)])
  return { ...stored, ...Object.fromEntries(days) }
}

// --- import -------------------------------------------------------------------------------------------------------

type ImportOutcome = { ok: true; tracker: Tracker; message: string } | { ok: false; message: string }

export function importTrackedGamesCsv(text: string, tracker: Tracker): ImportOutcome {
  const rows = parseCSV(text)
  if (rows.length === 0) return { ok: false, message: 'CSV 解析结果为空，请检查表头与分隔符。' }
  const validRows = rows.map(readRow).filter(({ publisherName, gameName }) => publisherName && gameName)
  if (validRows.length === 0) return { ok: false, message: '未解析到有效数据，请检查必填字段：发行商、游戏名称。' }
  const imported = mergeRowsByGame(validRows)
  const { publishers, games } = mergeGames(tracker, imported, {
    status: rows[0]!.has(STATUS_COLUMN),
    bundle: rows[0]!.has(BUNDLE_COLUMN),
  })
  const isSelected = publishers.some(({ id }) => id === tracker.selectedId)
  return {
    ok: true,
    message: `导入成功，已合并 ${imported.length} 条记录`,
    tracker: {
      publishers,
      games,
      customRates: addNewOptions(
        tracker.customRates,
        validRows.map((row) => row.latestDiscountRate),
        DISCOUNT_RATE_OPTIONS,
      ),
      customVersions: addNewOptions(
        tracker.customVersions,
        imported.map((game) => game.version),
        GAME_VERSION_OPTIONS,
      ),
      selectedId: isSelected ? tracker.selectedId : publishers[0]!.id,
    },
  }
}

const addNewOptions = (custom: readonly string[], found: readonly string[], builtIn: readonly string[]) => [
  ...new Set([...custom, ...found.filter((option) => option && !builtIn.includes(option))]),
]

/** Which flags have a column in the file. The others keep their stored values. */
type FlagColumns = { status: boolean; bundle: boolean }

function mergeGames(tracker: Tracker, imported: readonly ImportedTrackedGame[], columns: FlagColumns) {
  const publishers = [...tracker.publishers]
  const games = [...tracker.games]
  const getPublisherName = createPublisherNameLookup(publishers)
  const toKeyAndIndex = (game: TrackedGame, index: number) =>
    [toKey(getPublisherName(game), game.name, game.version), index] as const
  // Reversed, so that of several games with the same key the first one is used.
  const indexes = new Map(games.map(toKeyAndIndex).reverse())

  for (const entry of imported) {
    const publisher = publishers.find(({ name }) => name === entry.publisherName) ?? {
      id: createRecordId(),
      name: entry.publisherName,
    }
    if (!publishers.includes(publisher)) publishers.push(publisher)
    const key = toKey(entry.publisherName, entry.gameName, entry.version)
    const index = indexes.get(key)
    if (index === undefined) {
      indexes.set(key, games.length)
      games.push(createGame(entry, publisher.id))
      continue
    }
    const game = games[index]!
    // A game whose publisher was deleted gets the imported one.
    const hasPublisher = publishers.some(({ id }) => id === game.publisherId)
    games[index] = { ...mergeGame(game, entry, columns), publisherId: hasPublisher ? game.publisherId : publisher.id }
  }
  return { publishers, games }
}

const createGame = (entry: ImportedTrackedGame, publisherId: string): TrackedGame => ({
  id: createRecordId(),
  publisherId,
  name: entry.gameName,
  version: entry.version,
  releaseDate: entry.releaseDate ?? new Date().toISOString(),
  originalPrice: entry.originalPrice,
  entryDate: entry.entryDate,
  entryPrice: entry.entryPrice,
  ...parseTrackerStatus(entry.status),
  isCharityBundle: entry.isCharityBundle,
  bundleEntryDate: entry.bundleEntryDate,
  discountRate: entry.latestDiscountRate || null,
  firstDiscountDate: entry.firstDiscountDate,
  discountHistory: undefinedIfEmpty(entry.discountHistory),
})

function mergeGame(game: TrackedGame, entry: ImportedTrackedGame, columns: FlagColumns): TrackedGame {
  const { entryDate, discountHistory = {} } = game
  return {
    ...game,
    // Adds nothing if the file has no such column.
    ...(columns.status && parseTrackerStatus(entry.status)),
    releaseDate: entry.releaseDate ?? game.releaseDate,
    originalPrice: entry.originalPrice > 0 ? entry.originalPrice : game.originalPrice,
    entryDate: pickLaterDate(entryDate, entry.entryDate),
    entryPrice: pickEntryPrice(game.entryPrice, entry.entryPrice, entryDate, entry.entryDate),
    isCharityBundle: columns.bundle ? entry.isCharityBundle : game.isCharityBundle,
    bundleEntryDate: entry.bundleEntryDate ?? game.bundleEntryDate,
    discountRate: pickLatestDiscountRate(game.discountRate, entry.latestDiscountRate, entryDate, entry.entryDate),
    firstDiscountDate: pickEarlierDate(game.firstDiscountDate, entry.firstDiscountDate),
    discountHistory: undefinedIfEmpty(
      mergeDiscountHistory(discountHistory, withoutFirstDay(entry.discountHistory, game)),
    ),
  }
}

/**
 * An exported row pairs the latest rate with the day of the first discount, which may belong to another rate. So a
 * known rate is dropped if it has that day: importing the row again would give it the wrong date.
 */
function withoutFirstDay(imported: DiscountHistory, game: TrackedGame) {
  const { discountRate, firstDiscountDate, discountHistory } = game
  const firstDay = formatDayOrDash(firstDiscountDate)
  const isKnown = (rate: string) => rate === discountRate || !!discountHistory?.[rate]
  const isNewInformation = ([rate, day]: [string, string]) => !isKnown(rate) || formatDayOrDash(day) !== firstDay
  return Object.fromEntries(Object.entries(imported).filter(isNewInformation))
}
