/**
 * The application's key-value store: an in-memory map, backed by IndexedDB. Reads are synchronous. Writes are saved
 * immediately and in order; each resolves to `false` if that fails. Other browser tabs then reload the changed keys.
 *
 * Before `openStore` is called, and in tests without a browser, there is only the map: writes resolve to `true`, but
 * are never saved.
 */

import { retry } from './indexedDatabase'
import { type Entry, type EntryStore, readDisk, readEntries, readEntry, STORE_NAME, transact } from './storeDisk'
import { connectTabs, type StoreTabs } from './storeTabs'

/** Computes the new text of a key from the stored one. */
type TextChange = (stored: string | undefined) => string
/**
 * What has yet to be saved of a key: the `changes` since its text was `from`. If another tab has saved a different text
 * meanwhile, `merge` applies them to that one. Without `changes`, the newest text overwrites the stored one. `failed`:
 * saving failed, and the text has not changed since.
 */
type Unsaved = { from?: string; changes?: TextChange[]; failed?: boolean }
/**
 * An attempt to save a key, whose newest text is `text`. `sent` is what `merge` last tried to store: that may have
 * succeeded even if the browser reported a failure, and the changes must not be applied twice.
 */
type Write = Unsaved & { key: string; text: string | undefined; sent?: string | undefined }
/** `isHandedOver`: the page is closing, and `writeAtOnce` saves the writes instead. */
type Merge = { writes: Write[]; store: EntryStore; isHandedOver: boolean }
/** Called with each key that changes, and whether another tab changed it. */
type StoreListener = (key: string, fromOtherTab: boolean) => void
/**
 * `closed`: the store can't be opened, and nothing is saved. `noRoom`: the same, due to a full disk. `full`: saving
 * failed due to a full disk. `unsaved`: saving failed for another reason. `damaged`: some stored texts can't be read.
 */
export type StoreTrouble = 'closed' | 'noRoom' | 'full' | 'unsaved' | 'damaged'

const values = new Map<string, string>()
/** Texts that change many times a second: computed when they are read, and saved at most once per frame. */
const frameValues = new Map<string, () => string>()
/** Changes waiting to be saved, by key. Failed ones return here, and are retried with the next write. */
const unsaved = new Map<string, Unsaved>()
/** Keys that another tab has changed, and this one has yet to reload. */
const changedElsewhere = new Set<string>()
/** Keys of texts that can be regenerated: failed writes are not retried. */
const cachedKeys = new Set<string>()
/** Keys whose stored text can't be read. It stays on the disk until a new one overwrites it. */
const unreadable = new Set<string>()
const listeners = new Set<StoreListener>()

/** The connection to other browser tabs. Without other tabs, writes needn't read the disk first. */
let tabs: StoreTabs | undefined
/** Whether texts are saved on the disk, not only in memory: since `openStore` was called. */
let isPersistent = false
/** Blocks all writes: the store could not be opened, or its replacement has begun. */
let frozen = false
let frameRequest = 0
/** The running disk operation; the next one waits for it. */
let runningOperation: Promise<unknown> | undefined
let batchCount = 0
/** By key: its newest write by `writeAtOnce`, which may run beside an earlier batch. */
const urgentWrites = new Map<string, { batchNumber: number; failedKeys: Promise<string[]> }>()
/** The merge that is still reading the stored texts. */
let readingMerge: Merge | undefined
let reportTrouble: (trouble: StoreTrouble) => void = () => {}

/** Loads every entry. Runs once, before the first screen. */
export async function openStore(onTrouble: (trouble: StoreTrouble) => void) {
  reportTrouble = onTrouble
  isPersistent = true
  const connected = connectTabs(STORE_NAME, { onChanged: reloadKeys, onReplaced: reloadPage })
  tabs = connected
  await runInTurn(loadEntries)
  // Delays the first write until another tab replies: until it knows of this one, it may overwrite our changes.
  void runInTurn(connected.waitForReply)
  document.addEventListener('visibilitychange', () => document.hidden && writeAtOnce())
  addEventListener('pagehide', () => {
    handOverMerge()
    writeAtOnce()
  })
}

const markUnreadable = (key: string) => void unreadable.add(key)

async function loadEntries() {
  try {
    for (const [key, text] of await readEntries(markUnreadable)) values.set(key, text)
    if (unreadable.size > 0) reportTrouble('damaged')
  } catch (error) {
    console.error('The store could not be opened:', error)
    // The data may still be there, and must not be overwritten.
    frozen = true
    reportTrouble((error as Error).name === 'QuotaExceededError' ? 'noRoom' : 'closed')
  }
}

/** Check this before an automatic change: it would overwrite data that the next start may be able to read. */
export const getUnreadableKeys = () => [...unreadable].sort()

export function readText(key: string): string | undefined {
  const computeText = frameValues.get(key)
  if (!computeText) return values.get(key)
  const text = computeText()
  frameValues.set(key, () => text)
  return text
}

/**
 * Saves a text; resolves to `false` if that fails. `change` computed it from the previous text, and is reapplied
 * if another tab has changed that meanwhile.
 */
export function writeText(key: string, text: string, change?: TextChange): Promise<boolean> {
  // Reapplying only `change` would lose a text that waits for the next frame, and fail on one that can't be read.
  const isWhole = !change || frameValues.has(key) || unreadable.has(key)
  const pending = isWhole ? {} : { from: values.get(key), changes: [change] }
  frameValues.delete(key)
  cachedKeys.delete(key)
  values.set(key, text)
  return saveKey(key, pending)
}

/** Saves a text that can be regenerated at any time; failures are not reported. */
export function writeCachedText(key: string, text: string) {
  void writeText(key, text)
  cachedKeys.add(key)
}

/** Saves a default or migrated text, but never overwrites one that could not be read. */
export function writeDefaultText(key: string, text: string) {
  if (unreadable.has(key)) {
    values.set(key, text)
    notifyListeners(key)
  } else {
    void writeText(key, text)
  }
}

export function removeText(key: string): Promise<boolean> {
  frameValues.delete(key)
  if (!values.delete(key) && !unreadable.has(key)) return Promise.resolve(true)
  return saveKey(key)
}

/** Saves a text that changes often: throttled to the last one of each frame. */
export function writeTextSoon(key: string, computeText: () => string) {
  frameValues.set(key, computeText)
  notifyListeners(key)
  if (typeof requestAnimationFrame !== 'function' || document.hidden) writeFrameValues()
  else frameRequest ||= requestAnimationFrame(writeFrameValues)
}

/**
 * Saves the newest text of a key now, and resolves to whether that succeeded, for success messages. Ignores failed
 * writes of cached texts.
 */
export async function flushText(key: string): Promise<boolean> {
  writeFrameValues()
  return saveToDisk(key)
}

/**
 * Throws if the store could not be opened, or was replaced. The data in memory may then be incomplete or old, and must
 * not be backed up or replaced.
 */
export function requireOpenStore() {
  if (frozen) throw new Error('本地存储没有打开，请重新启动应用。')
}

export const storedKeys = () => [...new Set([...values.keys(), ...frameValues.keys()])]

export function onStoreChange(listener: StoreListener) {
  listeners.add(listener)
  return () => void listeners.delete(listener)
}

/** Removes the keys with this prefix that contain none of the given dates, such as yesterday's cached texts. */
export function removeOtherDays(prefix: string, ...dateKeys: readonly string[]) {
  for (const key of [...storedKeys(), ...unreadable])
    if (key.startsWith(prefix) && !dateKeys.some((dateKey) => key.includes(dateKey))) void removeText(key)
}

/**
 * Writes entries over the stored ones, or clears the store first, in one transaction. Other writes resolve to `false`
 * at once. On success they are discarded, and the application must restart with the new data; on failure nothing has
 * changed, and they are saved.
 */
export async function replaceStore(entries: [string, string][], { clear }: { clear: boolean }) {
  writeFrameValues()
  while (runningOperation) await runningOperation
  requireOpenStore()
  frozen = true
  try {
    // Includes texts that could not be saved before, or the restart would lose them.
    const unsavedEntries = clear ? [] : [...unsaved.keys()].map((key): Entry => [key, values.get(key)])
    if (isPersistent) await retry(() => transact(() => [...unsavedEntries, ...entries], clear))
    if (clear) values.clear()
    for (const [key, text] of entries) values.set(key, text)
    tabs?.sendReplaced()
  } catch (error) {
    frozen = false
    void writeUnsaved()
    throw error
  }
}

function saveKey(key: string, pending: Unsaved = {}): Promise<boolean> {
  addUnsaved(key, pending)
  unreadable.delete(key)
  notifyListeners(key)
  return saveToDisk(key)
}

/** Adds to the unsaved changes of a key. */
function addUnsaved(key: string, pending: Unsaved) {
  const earlier = unsaved.get(key)
  unsaved.set(key, earlier ? joinChanges(earlier, pending) : pending)
}

const joinChanges = (earlier: Unsaved, later: Unsaved): Unsaved => ({
  from: earlier.from,
  changes: earlier.changes && later.changes && [...earlier.changes, ...later.changes],
})

const isUntried = (key: string) => unsaved.has(key) && !unsaved.get(key)!.failed

/** Resolves when the newest text of a key is saved, or to `false` if that fails. */
async function saveToDisk(key: string): Promise<boolean> {
  do {
    await writeUnsaved()
    // The next write may already be retrying what has just failed.
    while (runningOperation) await runningOperation
  } while (!frozen && isUntried(key))
  return !unsaved.has(key)
}

function writeFrameValues() {
  cancelFrame()
  for (const [key, computeText] of [...frameValues]) void writeText(key, computeText())
}

/**
 * Saves without waiting for its turn and without merging, as the page may be closing. IndexedDB keeps the order of the
 * writes. Later disk operations wait for this one and for the one that was running.
 */
function writeAtOnce() {
  writeFrameValues()
  if (frozen || !isPersistent || unsaved.size === 0) return
  const keys = [...unsaved.keys()]
  const failedKeys = writeBatch(false)
  for (const key of keys) urgentWrites.set(key, { batchNumber: batchCount, failedKeys })
  void startOperation(Promise.all([runningOperation, failedKeys]))
}

function cancelFrame() {
  if (frameRequest) cancelAnimationFrame(frameRequest)
  frameRequest = 0
}

function notifyListeners(key: string, fromOtherTab = false) {
  for (const listener of [...listeners]) listener(key, fromOtherTab)
}

/** Runs a disk operation when the running one has ended. All use this, except `writeAtOnce` and `replaceStore`. */
async function runInTurn(startNext: () => Promise<void>) {
  while (runningOperation) await runningOperation
  await startOperation(startNext())
}

/** Makes later disk operations wait for this one. */
function startOperation(work: Promise<unknown>) {
  const operation = work.finally(() => {
    if (runningOperation === operation) runningOperation = undefined
  })
  runningOperation = operation
  return operation
}

/** Saves all changes of the same tick in one transaction; changes made while it runs go into the next. */
async function writeUnsaved(): Promise<void> {
  if (frozen) return
  if (!isPersistent) {
    unsaved.clear()
    return
  }
  await runInTurn(async () => {
    const before = batchCount
    // Lets the rest of this tick add its changes.
    await Promise.resolve()
    // If `writeAtOnce` has run meanwhile, later changes wait for it: each has its own call of this function.
    if (!frozen && unsaved.size > 0 && batchCount === before) await writeBatch(tabs?.hasOthers() ?? false)
  })
}

/**
 * `shouldMerge`: reads the stored texts first, as another tab may have changed them. Resolves to the keys that could
 * not be saved.
 */
async function writeBatch(shouldMerge: boolean): Promise<string[]> {
  const batchNumber = ++batchCount
  const batch = [...unsaved].map(([key, pending]): Write => ({ ...pending, key, text: values.get(key) }))
  unsaved.clear()
  const saved = (await commit(batch, shouldMerge)) ? batch : await commitOneByOne(batch, shouldMerge, batchNumber)
  if (saved.length > 0) tabs?.sendChanged(saved.map(({ key }) => key))
  const failedKeys: string[] = []
  for (const write of batch) {
    const { key, from, changes } = write
    if (saved.includes(write) || cachedKeys.has(key) || (await isSavedLater(key, batchNumber))) continue
    const later = unsaved.get(key)
    unsaved.set(key, later ? joinChanges({ from, changes }, later) : { from, changes, failed: true })
    failedKeys.push(key)
  }
  if (failedKeys.length > 0) reportTrouble(await findTrouble())
  return failedKeys
}

/** Whether a newer write by `writeAtOnce` has saved a text that contains the changes of this batch. */
async function isSavedLater(key: string, batchNumber: number): Promise<boolean> {
  const newer = urgentWrites.get(key)
  if (!newer || newer.batchNumber <= batchNumber) return false
  return !(await newer.failedKeys).includes(key) || isSavedLater(key, newer.batchNumber)
}

/** The errors of a full disk vary, but the database can then still be read, or fails to open with this error. */
async function findTrouble(): Promise<StoreTrouble> {
  try {
    await readDisk((store) => store.count())
    return 'full'
  } catch (error) {
    return (error as Error).name === 'QuotaExceededError' ? 'full' : 'unsaved'
  }
}

async function commit(writes: Write[], shouldMerge: boolean): Promise<boolean> {
  try {
    if (shouldMerge) await merge(writes)
    else await transact(() => writes.map(({ key, text }) => [key, text]))
    return true
  } catch (error) {
    console.warn('Saving failed:', error)
    return false
  }
}

/**
 * Retries a failed transaction. On a full disk, one large text fails all of it; the smaller ones may still fit. If the
 * browser closed the database, this opens it again.
 */
async function commitOneByOne(writes: Write[], shouldMerge: boolean, batchNumber: number): Promise<Write[]> {
  const saved: Write[] = []
  for (const write of writes) {
    // A newer text must not be overwritten.
    const isOutdated = (urgentWrites.get(write.key)?.batchNumber ?? 0) > batchNumber
    if (!isOutdated && (await commit([write], shouldMerge))) saved.push(write)
  }
  return saved
}

/** Saves the writes, reapplying their changes to each text that another tab has saved meanwhile. */
async function merge(writes: Write[]) {
  let current: Merge | undefined
  let merged: Entry[] = []
  try {
    await transact(async (store) => {
      current = { writes, store, isHandedOver: false }
      merged = await readAndMerge(current)
      return merged
    })
  } catch (error) {
    if (current?.isHandedOver) return
    throw error
  } finally {
    // Not in `readAndMerge`: if the browser closes the database, reading may never end.
    readingMerge = undefined
  }
  for (const [index, [key, text]] of merged.entries()) updateMemory({ key, text, known: writes[index]!.text })
}

async function readAndMerge(current: Merge): Promise<Entry[]> {
  const { writes, store } = current
  readingMerge = current
  const merged = await Promise.all(
    writes.map(async (write): Promise<Entry> => {
      const stored = write.changes && (await store.get(write.key))
      // Also read by the next attempt, if this one fails.
      write.sent = mergeText(write, stored)
      return [write.key, write.sent]
    }),
  )
  readingMerge = undefined
  return merged
}

/** Returns the text to save in place of the `stored` one. */
function mergeText({ text, from, changes, sent }: Write, stored: string | undefined): string | undefined {
  // An attempt that seemed to fail has saved the changes, which must not be applied twice.
  const isAlreadySaved = stored !== undefined && stored === sent
  if (isAlreadySaved) return stored
  const hasOtherChanges = stored !== from
  if (!changes || !hasOtherChanges) return text
  return changes.reduce((current, change) => change(current), stored)
}

/**
 * Aborts a merge that is still reading, and leaves its writes to `writeAtOnce`: while the page is closing, its
 * transaction would not finish, and would block the next one.
 */
function handOverMerge() {
  if (!readingMerge) return
  const { writes, store } = readingMerge
  readingMerge.isHandedOver = true
  // Without `changes`, as `writeAtOnce` saves whole texts.
  for (const { key } of writes) addUnsaved(key, {})
  store.transaction.abort()
}

/** This tab still holds the old data, and must not overwrite that of another tab. */
function reloadPage() {
  frozen = true
  location.reload()
}

function reloadKeys(keys: readonly string[]) {
  for (const key of keys) changedElsewhere.add(key)
  void runInTurn(readChanged)
}

/** Messages may arrive late, so the current texts are read from the disk. */
async function readChanged() {
  const keys = [...changedElsewhere]
  changedElsewhere.clear()
  const readAgain = async (key: string) => {
    const known = values.get(key)
    unreadable.delete(key)
    const entry = await readEntry(key, markUnreadable)
    if (!unreadable.has(key)) updateMemory({ key, text: entry?.[1], known })
  }
  try {
    if (!frozen) await Promise.all(keys.map(readAgain))
  } catch (error) {
    console.warn('Reading the changes of another tab failed:', error)
    for (const key of keys) changedElsewhere.add(key)
  }
}

/** Updates memory with the stored text, unless it has changed here since `known`. */
function updateMemory({ key, text, known }: { key: string; text: string | undefined; known: string | undefined }) {
  const hasChangedHere = values.get(key) !== known || unsaved.has(key) || frameValues.has(key)
  if (text === known || hasChangedHere) return
  if (text === undefined) values.delete(key)
  else values.set(key, text)
  notifyListeners(key, true)
}

/** Empties the map between tests. */
export function resetStoreForTests() {
  values.clear()
  frameValues.clear()
  unsaved.clear()
  cachedKeys.clear()
  unreadable.clear()
  changedElsewhere.clear()
  cancelFrame()
  frozen = false
}
