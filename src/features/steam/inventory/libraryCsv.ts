/** Imports games into the library from CSV text with a header row. */

import { writeText } from '@/platform/keyValueStore'
import { describeFailure } from '@/services/failures'
import { normalizePublisher } from '@/services/steam/gameLabels'
import type { LibraryIds } from '@/services/steam/libraryText'
import { type DBLibraryItem, type LibraryStatus, steamDb } from '@/services/steam/steamDb'
import { type DBGame, readAppId, toGame } from '@/services/steam/steamGames'
import { parseCsvText } from '@/utils/csv'
import { LEGACY_LIBRARY, readLegacyLibrary } from '../games/legacyLibrary'

export const STEAM_LIBRARY_CSV_TEMPLATE = `appid,name,status,version,english_name,current_price,original_price,discount,last_update,cover
3681010,仁王3,owned,标准版,Nioh 3,348,348,0,2026-02-08,`

type Column =
  | 'appid'
  | 'name'
  | 'version'
  | 'status'
  | 'english_name'
  | 'current_price'
  | 'original_price'
  | 'discount'
  | 'last_update'
  | 'category'
  | 'provider'
  | 'cover'

/**
 * Other headers that are accepted for a column. Columns named "owned" or "wishlist" also contain the status as a word.
 * Only "wishlist" puts a game on the wishlist; any other text, such as "1" or 愿望单, means "owned".
 */
const LIBRARY_CSV_HEADER_MAP: ReadonlyMap<string, Column> = new Map([
  ['id', 'appid'],
  ['游戏id', 'appid'],
  ['游戏id号', 'appid'],
  ['游戏名称', 'name'],
  ['版本', 'version'],
  ['游戏版本', 'version'],
  ['状态', 'status'],
  ['owned', 'status'],
  ['wishlist', 'status'],
  ['英文名', 'english_name'],
  ['当前价格', 'current_price'],
  ['原价', 'original_price'],
  ['折扣', 'discount'],
  ['更新时间', 'last_update'],
  ['分类', 'category'],
  ['供应商', 'provider'],
  ['封面', 'cover'],
])

type CsvFields = { [Name in Column]?: string }
type CsvGame = { game: DBGame; item: DBLibraryItem }
type ImportResult = { succeeded: boolean; message: string }

/** Each line is parsed on its own, so that a missing quotation mark spoils only its row. */
const parseCsvLine = (line: string) => (parseCsvText(line)[0] ?? []).map((cell) => cell.trim())

/** Returns the games by app id. If a game has several rows, the last one counts. */
function readLibraryCsv(lines: readonly string[], now: string): Map<number, CsvGame> {
  const [header = '', ...rows] = lines
  const columns = parseCsvLine(header).map((name) => {
    const key = name.toLowerCase()
    return LIBRARY_CSV_HEADER_MAP.get(key) ?? key
  })
  const games = new Map<number, CsvGame>()
  for (const row of rows) {
    const cells = parseCsvLine(row)
    const fields: CsvFields = Object.fromEntries(columns.map((column, index) => [column, cells[index] || undefined]))
    const entry = toCsvGame(fields, now)
    if (!entry) continue
    // Moves the game from the position of its earlier row to the end, as the library is saved in this order.
    games.delete(entry.game.id)
    games.set(entry.game.id, entry)
  }
  return games
}

function toCsvGame(fields: CsvFields, now: string): CsvGame | undefined {
  const id = readAppId(fields.appid)
  const game = toGame({
    id,
    name: fields.name ?? `Steam Game ${id}`,
    version: fields.version,
    englishName: fields.english_name,
    category: fields.category ?? '未分类',
    provider: normalizePublisher(fields.provider) ?? 'Steam',
    currentPrice: fields.current_price,
    originalPrice: fields.original_price ?? fields.current_price,
    discount: fields.discount ?? 0,
    highestDiscount: fields.discount ?? 0,
    lastUpdate: fields.last_update ?? now,
    cover: fields.cover,
    prices: [],
    // So that the data that the file lacks is requested when the game is shown.
    isStub: true,
  })
  const status = fields.status?.toLowerCase() === 'wishlist' ? 'wishlist' : 'owned'
  return game && { game, item: { id: game.id, status, addedAt: now, lastSync: now } }
}

export async function importLibraryCsv(text: string): Promise<ImportResult> {
  const fail = (message: string): ImportResult => ({ succeeded: false, message })
  if (!text.trim()) return fail('请输入 CSV 内容或粘贴模板数据。')
  const lines = text
    .trim()
    .split(/\r?\n/)
    .filter((line) => line.trim())
  if (lines.length < 2) return fail('CSV 至少需要表头 + 一行数据。')
  const entries = [...readLibraryCsv(lines, new Date().toISOString()).values()]
  if (entries.length === 0) return fail('未找到有效的 appid 数据。')
  const items = entries.map(({ item }) => item)
  try {
    await steamDb.mergeGamesBatch(
      entries.map(({ game }) => game),
      { fromFile: true },
    )
    await steamDb.saveLibraryBatch(items)
    await addToLegacyLibrary(items)
    return { succeeded: true, message: `导入成功：${entries.length} 条` }
  } catch (error) {
    console.error('Import failed', error)
    return fail(describeFailure(error, '导入失败，请检查 CSV 格式或稍后重试。'))
  }
}

/** Adds the games to the library of earlier versions, and removes each from the list of its previous status. */
async function addToLegacyLibrary(items: readonly DBLibraryItem[]) {
  const known = readLegacyLibrary()
  const statuses = new Map(items.map(({ id, status }) => [id, status]))
  // An imported game has its new status, all others have the status of their list.
  const getIds = (status: LibraryStatus) =>
    [...new Set([...known[status], ...statuses.keys()])].filter((id) => (statuses.get(id) ?? status) === status)
  const library: LibraryIds = { owned: getIds('owned'), wishlist: getIds('wishlist') }
  if (!(await writeText(LEGACY_LIBRARY, JSON.stringify(library)))) throw new Error('Saving the library failed')
}
