import '@/utils/polyfills'
import { isServerLost } from '@/platform/indexedDatabase'
import { describeFailure } from '@/services/failures'
import {
  NO_GAME_LIST,
  readLibraryFile,
  restoreLibraryBackup,
  saveGameList,
  saveLibraryIds,
  toPercent,
} from '@/services/steam/libraryImport'
import { type LibraryIds, parseSteamLibrary } from '@/services/steam/libraryText'
import { steamDb } from '@/services/steam/steamDb'

export type LibraryImportContent =
  /** The store's user data, or the source of a Steam page. */
  | { type?: 'library'; html: string }
  /** The text of a JSON file: a list of games, a backup or a library. */
  | { type: 'all_games'; json: string }

/** Starts an import. A worker receives only one request, and the page terminates it after its last message. */
export type LibraryImportRequest = LibraryImportContent & {
  /** URL of the page. The file with the initial catalogue is relative to it. */
  page: string
}

/** `progress` is in percent, all other numbers count games. */
export type LibraryImportMessage =
  | { error: string; status?: undefined }
  /** The worker can't save anything, but the page can. */
  | { status: 'disconnected' }
  | { status: 'importing_library'; progress: number; currentCount?: number; total?: number }
  | { status: 'importing_games'; progress: number; current: number; total: number }
  | { status: 'completed'; total: number; result?: LibraryIds; restored?: boolean }

const GAMES_PER_BATCH = 500

const send = (message: LibraryImportMessage) => postMessage(message)

async function handleLibraryImport(ids: LibraryIds) {
  const total = ids.owned.length + ids.wishlist.length
  if (total === 0) throw new Error('解析结果为空')
  await saveLibraryIds(ids, (currentCount) =>
    send({ status: 'importing_library', progress: toPercent(currentCount, total), currentCount, total }),
  )
  send({ status: 'completed', result: ids, total })
}

async function handleAllGamesImport(text: string) {
  // Sent before a large file is parsed: the page gives up on a worker that sends nothing for a few seconds.
  send({ status: 'importing_games', progress: 0, current: 0, total: 0 })
  const file = readLibraryFile(text)
  if (file.kind === 'library') return handleLibraryImport(file.ids)
  if (file.kind === 'backup') {
    await restoreLibraryBackup(file.backup)
    send({ status: 'completed', total: 0, restored: true })
    return
  }
  if (!Array.isArray(file.list) || file.list.length === 0) throw new Error(NO_GAME_LIST)
  await saveGameList(file.list, GAMES_PER_BATCH, (current, total) =>
    send({ status: 'importing_games', progress: toPercent(current, total), current, total }),
  )
  send({ status: 'completed', total: file.list.length })
}

async function handleRequest(request: LibraryImportRequest) {
  steamDb.page = request.page
  const text = request.type === 'all_games' ? request.json : request.html
  if (!text) throw new Error('没有提供需要解析的内容')
  if (request.type === 'all_games') return handleAllGamesImport(text)
  // Parsed before the first message, so that an invalid text shows its error without any progress.
  const ids = parseSteamLibrary(text)
  send({ status: 'importing_library', progress: 0 })
  await handleLibraryImport(ids)
}

addEventListener('message', ({ data }: MessageEvent<LibraryImportRequest>) => {
  handleRequest(data).catch((error: unknown) => {
    console.error('Worker processing error:', error)
    send(isServerLost(error) ? { status: 'disconnected' } : { error: describeFailure(error, '处理数据时发生异常') })
  })
})
