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

/** One import. A worker gets one of them, and is ended after its last message. */
export type LibraryImportRequest = {
  /** User data, or the source of a page. */
  html?: string
  /** A file; with the type "all_games" it may be a list of games or a backup. */
  json?: string
  type?: 'all_games' | 'library'
  /** The address of the page, beside which the catalogue's first games lie. */
  page: string
}

export type LibraryImportMessage =
  | { error: string; status?: undefined }
  | { status: 'importing_library'; progress: number; currentCount?: number; total?: number }
  | { status: 'importing_games'; progress: number; current: number; total: number }
  | { status: 'completed'; total: number; result?: LibraryIds; restored?: boolean }

const GAMES_BATCH = 500

const answer = (message: LibraryImportMessage) => postMessage(message)

async function handleLibraryImport(ids: LibraryIds) {
  const total = ids.owned.length + ids.wishlist.length
  if (total === 0) throw new Error('解析结果为空')
  await saveLibraryIds(ids, (currentCount) =>
    answer({ status: 'importing_library', progress: toPercent(currentCount, total), currentCount, total }),
  )
  answer({ status: 'completed', result: ids, total })
}

async function handleAllGamesImport(text: string) {
  // Reading a large file takes its time, and whoever hears nothing takes the worker for dead.
  answer({ status: 'importing_games', progress: 0, current: 0, total: 0 })
  const file = readLibraryFile(text)
  if (file.kind === 'library') return handleLibraryImport(file.ids)
  if (file.kind === 'backup') {
    await restoreLibraryBackup(file.backup)
    return answer({ status: 'completed', total: 0, restored: true })
  }
  if (!Array.isArray(file.list) || file.list.length === 0) throw new Error(NO_GAME_LIST)
  await saveGameList(file.list, GAMES_BATCH, (current, total) =>
    answer({ status: 'importing_games', progress: toPercent(current, total), current, total }),
  )
  answer({ status: 'completed', total: file.list.length })
}

async function handleRequest({ html, json, type, page }: LibraryImportRequest) {
  steamDb.page = page
  const text = html || json
  if (!text) throw new Error('没有提供需要解析的内容')
  if (type === 'all_games' && json) return handleAllGamesImport(json)
  const ids = parseSteamLibrary(text)
  answer({ status: 'importing_library', progress: 0 })
  await handleLibraryImport(ids)
}

addEventListener('message', ({ data }: MessageEvent<LibraryImportRequest>) => {
  handleRequest(data).catch((error: unknown) => {
    console.error('Worker processing error:', error)
    answer({ error: describeFailure(error, '处理数据时发生异常') })
  })
})
