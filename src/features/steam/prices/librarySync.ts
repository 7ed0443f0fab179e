/** Imports the user's library, game lists and backups: in a worker, otherwise on the main thread. */

import { describeFailure } from '@/services/failures'
import {
  type ImportProgress,
  NO_GAME_LIST,
  readLibraryFile,
  restoreLibraryBackup,
  saveGameList,
  saveLibraryIds,
  toPercent,
} from '@/services/steam/libraryImport'
import { findSteamLibrary, parseLibraryLocally } from '@/services/steam/libraryText'
import { SteamApiClient } from '@/services/steam/steamApiClient'
import { latestRequest } from '@/utils/latestRequest'
import { observable } from '@/utils/observable'
import { wait } from '@/utils/wait'
import type { LibraryImportContent, LibraryImportMessage } from '@/workers/steamLibraryWorker'
import SteamLibraryWorker from '@/workers/steamLibraryWorker?worker'
import type { PriceTool } from './priceTool'

export type SyncMode = 'json' | 'html'

export type LibrarySyncState = {
  open: boolean
  /** Selects only which instructions are shown: both kinds of text are accepted either way. */
  mode: SyncMode
  busy: boolean
  pasted: string
  /** In percent; `undefined` while it is unknown. */
  progress?: number
  parsing: boolean
  error: string
}

type Completed = Extract<LibraryImportMessage, { status: 'completed' }>
/** `silent`: the worker failed or didn't reply in time. `missing`: the device can't create workers. */
type Outcome = Completed | 'silent' | 'missing'

/** Longer than for files: the worker sends its first message after parsing a text, but before parsing a file. */
const TEXT_REPLY_TIMEOUT_MS = 5000
const FILE_REPLY_TIMEOUT_MS = 2000
/** In characters. Longer JSON files count as game lists. */
const LARGE_FILE_LENGTH = 50_000
const GAMES_BATCH_SIZE = 200
/** The displayed counts are updated each time this many items have been saved. */
const COUNT_UPDATE_INTERVAL = 200
const SUCCESS_STATUS_MS = 5000
const SUPPORTED_EXTENSIONS = ['.html', '.htm', '.txt', '.json']

/** Whether a file is probably a game list or a backup. The game import also accepts a library. */
function isGameFile(name: string, text: string): boolean {
  if (!name.endsWith('.json')) return false
  if (text.length > LARGE_FILE_LENGTH) return true
  return text.trim() !== '' && !findSteamLibrary(text)
}

export type LibrarySync = ReturnType<typeof createLibrarySync>

export function createLibrarySync(tool: PriceTool, createWorker: () => Worker = () => new SteamLibraryWorker()) {
  const state = observable<LibrarySyncState>({
    open: false,
    mode: 'json',
    busy: false,
    pasted: '',
    parsing: false,
    error: '',
  })
  const set = (change: Partial<LibrarySyncState>) => state.change((current) => ({ ...current, ...change }))
  const showStatus = (status: string) => tool.set({ status })
  const requests = latestRequest()
  let stopWorker = () => {}
  /** Whether the main thread is saving an import. This isn't cancelled, as a partial list would be useless. */
  let isSavingOnMainThread = false

  /** Never settles if the user cancels. `timeoutMs` applies to the worker's first message. */
  function askWorker(content: LibraryImportContent, timeoutMs: number): Promise<Outcome> {
    stopWorker()
    return new Promise((resolve, reject) => {
      let worker: Worker
      try {
        worker = createWorker()
      } catch (error) {
        console.warn('Failed to start worker, falling back:', error)
        return resolve('missing')
      }
      const stopThisWorker = () => {
        clearTimeout(timer)
        worker.terminate()
      }
      const fallBack = (reason: string, detail?: string) => {
        console.warn(reason, detail ?? '')
        stopThisWorker()
        resolve('silent')
      }
      const timer = setTimeout(() => fallBack('Worker response timed out, falling back to main thread'), timeoutMs)
      stopWorker = stopThisWorker
      worker.addEventListener('error', ({ message }) => fallBack('Worker startup error:', message))
      worker.addEventListener('message', ({ data }: MessageEvent<LibraryImportMessage>) => {
        clearTimeout(timer)
        if (data.status === 'importing_library' || data.status === 'importing_games') {
          return set({ progress: data.progress })
        }
        if (data.status === 'disconnected') return fallBack('Worker lost its database, falling back to main thread')
        stopThisWorker()
        if (data.status === 'completed') resolve(data)
        else reject(new Error(data.error))
      })
      worker.postMessage({ ...content, page: document.baseURI })
    })
  }

  const begin = () => set({ busy: true, error: '', progress: undefined })
  const end = () => set({ busy: false, parsing: false, progress: undefined })

  function fail(error: unknown, fallback: string) {
    const text = describeFailure(error, fallback)
    showStatus(`出错了: ${text}`)
    set({ error: text })
    end()
  }

  async function succeed(status: string) {
    await tool.refreshLibraryCounts()
    showStatus(status)
    end()
    void tool.reloadTab()
  }

  async function saveOnMainThread<Result>(write: () => Promise<Result>): Promise<Result> {
    isSavingOnMainThread = true
    try {
      return await write()
    } finally {
      isSavingOnMainThread = false
    }
  }

  // --- a library ----------------------------------------------------------------------------------------------------

  const reportLibrary: ImportProgress = (done, total) => {
    set({ progress: toPercent(done, total) })
    if (done % COUNT_UPDATE_INTERVAL === 0) void tool.refreshLibraryCounts()
  }

  /** Resolves to the number of saved entries. */
  async function importLocally(text: string): Promise<number> {
    const ids = parseLibraryLocally(text)
    await saveLibraryIds(ids, reportLibrary)
    return ids.owned.length + ids.wishlist.length
  }

  async function importLibraryText(text = state.read().pasted) {
    if (!text.trim()) {
      end()
      return showStatus('请输入 Steam 游戏库页面源代码')
    }
    begin()
    set({ parsing: true })
    try {
      const outcome = await askWorker({ html: text }, TEXT_REPLY_TIMEOUT_MS)
      if (outcome === 'silent') showStatus('解析服务异常，切换至本地解析...')
      const hasWorkerFailed = typeof outcome === 'string'
      const total = hasWorkerFailed ? await saveOnMainThread(() => importLocally(text)) : outcome.total
      const isFallbackMode = outcome === 'missing'
      if (!isFallbackMode) set({ open: false, pasted: '' })
      const status = `同步成功${isFallbackMode ? '(备用模式)' : ''}: 共 ${total} 个项目`
      await succeed(status)
      void wait(SUCCESS_STATUS_MS).then(() => {
        if (tool.state.read().status === status) showStatus('')
      })
    } catch (error) {
      fail(error, '本地解析失败')
    }
  }

  async function fetchUserdataAndSync() {
    const isLatest = requests.begin()
    begin()
    showStatus('正在尝试从 Steam 获取数据...')
    try {
      const text = JSON.stringify(await SteamApiClient.getInstance().fetchUserdata())
      if (!isLatest()) return
      // Without a login, Steam also responds, but lists no games.
      if (!findSteamLibrary(text)) throw new Error('Steam returned no library')
      showStatus('')
      await importLibraryText(text)
    } catch (error) {
      console.error('Fetch failed', error)
      if (!isLatest()) return
      showStatus('')
      set({ error: '获取失败: 请确保已在浏览器登录 Steam。如果多次失败，请手动点击上方链接复制内容并粘贴。' })
      end()
    }
  }

  // --- files --------------------------------------------------------------------------------------------------------

  async function importLibraryFile(file: File | undefined) {
    if (!file) return
    const isSupported = SUPPORTED_EXTENSIONS.some((extension) => file.name.endsWith(extension))
    if (!isSupported) return showStatus('请上传 .html, .txt 或 .json 文件')
    const isLatest = requests.begin()
    begin()
    showStatus('正在读取文件...')
    const text = await file.text().catch(() => undefined)
    if (!isLatest()) return
    if (text === undefined) {
      showStatus('文件读取失败')
      return end()
    }
    showStatus('')
    await (isGameFile(file.name, text) ? importGameFile(text) : importLibraryText(text))
  }

  async function importGameFile(text: string) {
    showStatus('正在准备处理大型文件...')
    set({ progress: 0 })
    try {
      const outcome = await askWorker({ json: text, type: 'all_games' }, FILE_REPLY_TIMEOUT_MS)
      const hasWorkerFailed = typeof outcome === 'string'
      const status = hasWorkerFailed
        ? await saveOnMainThread(() => importGameListLocally(text))
        : describeImport(outcome)
      await succeed(status)
    } catch (error) {
      fail(error, '导入失败')
    }
  }

  const describeImport = ({ restored, total }: Completed) =>
    restored ? '备份恢复成功' : `成功导入 ${total} 个游戏数据`

  /** Resolves to the success message. */
  async function importGameListLocally(text: string): Promise<string> {
    showStatus('进行本地解析中...')
    const file = readLibraryFile(text)
    if (file.kind === 'backup') {
      showStatus('检测到备份文件，正在恢复...')
      await restoreLibraryBackup(file.backup)
      return '备份恢复成功'
    }
    if (file.kind === 'library') {
      showStatus('检测到 Steam 用户数据，正在同步...')
      await saveLibraryIds(file.ids, reportLibrary)
      return `同步成功: ${file.ids.owned.length} 个项目`
    }
    if (!Array.isArray(file.list)) throw new Error(NO_GAME_LIST)
    if (file.list.length === 0) throw new Error('导入的游戏列表为空')
    await saveGameList(file.list, GAMES_BATCH_SIZE, (done, total) => {
      const progress = toPercent(done, total)
      set({ progress })
      showStatus(`正在导入游戏主列表: ${progress}%`)
    })
    return `成功导入 ${file.list.length} 个游戏数据`
  }

  return {
    state,
    fetchUserdataAndSync,
    importLibraryText,
    importLibraryFile,
    choose: (mode: SyncMode) => set({ mode }),
    paste: (pasted: string) => set({ pasted }),
    toggle: () => state.change((current) => ({ ...current, open: !current.open })),
    cancel() {
      stopWorker()
      requests.cancel()
      showStatus('')
      if (!isSavingOnMainThread) end()
      set({ open: false, pasted: '', error: '' })
    },
    close: () => stopWorker(),
  }
}
