/**
 * The application's key-value store: an in-memory map, backed by IndexedDB. Reads are synchronous. Writes are saved
 * immediately and in order; each resolves to `false` if that fails. Other browser tabs then reload the changed keys.
 *
 * Before `openStore` is called, and in tests without a browser, there is only the map: writes resolve to `true`, but
 * are never saved.
 */

import type { DBSchema, IDBPObjectStore } from 'idb'
import { wait } from '@/utils/wait'
import { indexedDatabase, retry, withDatabase, withDatabaseOnce } from './indexedDatabase'

interface StoreSchema extends DBSchema {
  entries: { key: string; value: string }
}
type ReadableStore = IDBPObjectStore<StoreSchema, ['entries'], 'entries', 'readonly'>
type EntryStore = IDBPObjectStore<StoreSchema, ['entries'], 'entries', 'readwrite'>
type Entry = [key: string, text: string | undefined]
/** Computes the new text of a key from the stored one. */
type TextChange = (stored: string | undefined) => string
/**
 * The unsaved changes of a key since its text was `from`. They are reapplied if another tab has changed it meanwhile.
 * Without `changes`, the newest text overwrites the stored one. `refused`: saving failed, and the text has not changed
 * since.
 */
type Unsaved = { from?: string; changes?: TextChange[]; refused?: boolean }
/** `sent`: the result of the last merge. It may have been saved even if the browser reported a failure. */
type Write = Unsaved & { key: string; text: string | undefined; sent?: string | undefined }
/** Called with each key that changes, and whether another tab changed it. */
type StoreListener = (key: string, fromOtherView: boolean) => void
/**
 * `closed`: the store can't be opened, and nothing is saved. `noRoom`: the same, due to a full disk. `full`: saving
 * failed due to a full disk. `unsaved`: saving failed for another reason. `damaged`: some stored texts can't be read.
 */
export type StoreTrouble = 'closed' | 'noRoom' | 'full' | 'unsaved' | 'damaged'
type Message = 'opened' | 'present' | 'replaced' | { changed: string[] }

const values = new Map<string, string>()
/** Texts that change many times a second: computed when they are read, and saved at most once per frame. */
const frameValues = new Map<string, () => string>()
/** Changes waiting to be saved, by key. Failed ones return here, and are retried with the next write. */
const unsaved = new Map<string, Unsaved>()
/** Keys that another tab has changed, and this one has yet to reload. */
const changedElsewhere = new Set<string>()
/** Keys of texts that can be regenerated: failed writes are not retried. */
const renewable = new Set<string>()
/** Keys whose stored text can't be read. It stays on the disk until a new one overwrites it. */
const damaged = new Set<string>()
const listeners = new Set<StoreListener>()

const VIEW_LOCK = 'solvane_store'
/**
 * How long the first write waits for another tab's reply. A suspended tab replies late, but reads our message before it
 * writes.
 */
const PATIENCE_MS = 500

let channel: BroadcastChannel | undefined
let opened = false
/** Blocks all writes: the store could not be opened, or its replacement has begun. */
let frozen = false
/** Whether another tab has been detected. Until then, writes needn't read the disk first. */
let isShared = false
let frame = 0
/** The running disk operation; the next one waits for it. */
let step: Promise<unknown> | undefined
/** Aborts a merge that is still reading, and puts its writes back into `unsaved`. */
let stopReading = () => {}
/** Called when another tab replies to our `opened` message. */
let onAnswer = () => {}
let reportTrouble: (trouble: StoreTrouble) => void = () => {}

const openDatabase = indexedDatabase<StoreSchema>('solvane_store', 1, (db) => void db.createObjectStore('entries'))

/** Loads every entry. Runs once, before the first screen. */
export async function openStore(onTrouble: (trouble: StoreTrouble) => void) {
  reportTrouble = onTrouble
  opened = true
  channel = new BroadcastChannel('solvane_store')
  channel.onmessage = ({ data }: MessageEvent<Message>) => hear(data)
  const answered = new Promise<void>((resolve) => {
    onAnswer = resolve
  })
  say('opened')
  await inTurn(() => loadEntries(onTrouble))
  void inTurn(() => meetOthers(answered))
  document.addEventListener('visibilitychange', () => document.hidden && writeAtOnce())
  addEventListener('pagehide', () => {
    stopReading()
    writeAtOnce()
  })
}

/** Delays the first write until another tab replies: until it knows of this one, it may overwrite our changes. */
async function meetOthers(answered: Promise<void>) {
  // Without Web Locks, only messages reveal other tabs.
  if (!(await hasOthers().catch(() => false))) return
  isShared = true
  await Promise.race([answered, wait(PATIENCE_MS)])
}

/** Every tab holds a shared lock while it is open, so the number of locks is the number of tabs. */
async function hasOthers(): Promise<boolean> {
  const untilClosed = () => new Promise(() => {})
  navigator.locks.request(VIEW_LOCK, { mode: 'shared' }, untilClosed).catch(() => {})
  const { held = [], pending = [] } = await navigator.locks.query()
  return [...held, ...pending].filter(({ name }) => name === VIEW_LOCK).length > 1
}

async function loadEntries(onTrouble: (trouble: StoreTrouble) => void) {
  try {
    for (const [key, text] of await readEntries()) values.set(key, text)
    if (damaged.size > 0) onTrouble('damaged')
  } catch (error) {
    console.error('The store could not be opened:', error)
    // The data may still be there, and must not be overwritten.
    frozen = true
    onTrouble((error as Error).name === 'QuotaExceededError' ? 'noRoom' : 'closed')
  }
}

/** `getAll` fails if one text is unreadable: then reads them one by one. */
async function readEntries(): Promise<[string, string][]> {
  try {
    const [keys, texts] = await read((store) => Promise.all([store.getAllKeys(), store.getAll()]))
    return keys.map((key, index) => [key, texts[index]!])
  } catch (error) {
    console.warn('Reading all texts at once failed:', error)
    const entries = (await read((store) => store.getAllKeys())).map(readEntry)
    return (await Promise.all(entries)).filter((entry) => entry !== undefined)
  }
}

const readEntry = (key: string) =>
  withDatabase(openDatabase, async (database): Promise<[string, string] | undefined> => {
    try {
      const text = await database.get('entries', key)
      return text === undefined ? undefined : [key, text]
    } catch (error) {
      // Throws if the database was closed: the text itself may then be intact.
      await database.getKey('entries', key)
      console.error('A stored text is unreadable:', key, error)
      damaged.add(key)
      return undefined
    }
  })

const read = <Result>(ask: (store: ReadableStore) => Promise<Result>): Promise<Result> =>
  withDatabase(openDatabase, async (database) => {
    const { store, done } = database.transaction('entries')
    const [result] = await Promise.all([ask(store), done])
    return result
  })

/** Check this before an automatic change: it would overwrite data that the next start may be able to read. */
export const getUnreadableKeys = () => [...damaged].sort()

export function readText(key: string): string | undefined {
  const make = frameValues.get(key)
  if (!make) return values.get(key)
  const text = make()
  frameValues.set(key, () => text)
  return text
}

/**
 * Saves a text; resolves to `false` if that fails. `change` computed it from the previous text, and is reapplied
 * if another tab has changed that meanwhile.
 */
export function writeText(key: string, text: string, change?: TextChange): Promise<boolean> {
  // `delete` returns whether a frame's text was pending: reapplying only `change` would lose that.
  const isWhole = !change || frameValues.delete(key) || damaged.has(key)
  const due = isWhole ? {} : { from: values.get(key), changes: [change] }
  frameValues.delete(key)
  renewable.delete(key)
  values.set(key, text)
  return keep(key, due)
}

/** Saves a text that can be regenerated at any time; failures are not reported. */
export function writeCachedText(key: string, text: string) {
  void writeText(key, text)
  renewable.add(key)
}

/** Saves a default or migrated text, but never overwrites one that could not be read. */
export function writeDefaultText(key: string, text: string) {
  if (damaged.has(key)) values.set(key, text)
  else void writeText(key, text)
}

export function removeText(key: string): Promise<boolean> {
  frameValues.delete(key)
  if (!values.delete(key) && !damaged.has(key)) return Promise.resolve(true)
  return keep(key)
}

/** Saves a text that changes often: throttled to the last one of each frame. */
export function writeTextSoon(key: string, make: () => string) {
  frameValues.set(key, make)
  tell(key)
  if (typeof requestAnimationFrame !== 'function' || document.hidden) writeFrameValues()
  else frame ||= requestAnimationFrame(writeFrameValues)
}

/** Whether the newest text of a key has been saved, for success messages. Ignores failed writes of cached texts. */
export async function isKept(key: string): Promise<boolean> {
  writeFrameValues()
  return reachesDisk(key)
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
  for (const key of [...storedKeys(), ...damaged])
    if (key.startsWith(prefix) && !dateKeys.some((dateKey) => key.includes(dateKey))) void removeText(key)
}

/**
 * Writes entries over the stored ones, or clears the store first, in one transaction. Other writes resolve to `false`
 * at once. On success they are discarded, and the application must restart with the new data; on failure nothing has
 * changed, and they are saved.
 */
export async function replaceStore(entries: [string, string][], { clear }: { clear: boolean }) {
  writeFrameValues()
  while (step) await step
  requireOpenStore()
  frozen = true
  try {
    // Includes texts that could not be saved before, or the restart would lose them.
    const refused = clear ? [] : [...unsaved.keys()].map((key): Entry => [key, values.get(key)])
    if (opened) await retry(() => transact(() => [...refused, ...entries], clear))
    if (clear) values.clear()
    for (const [key, text] of entries) values.set(key, text)
    say('replaced')
  } catch (error) {
    frozen = false
    void writeUnsaved()
    throw error
  }
}

function keep(key: string, due: Unsaved = {}): Promise<boolean> {
  note(key, due)
  damaged.delete(key)
  tell(key)
  return reachesDisk(key)
}

/** Adds to the unsaved changes of a key. */
function note(key: string, due: Unsaved) {
  const earlier = unsaved.get(key)
  unsaved.set(key, earlier ? join(earlier, due) : due)
}

const join = (earlier: Unsaved, later: Unsaved): Unsaved => ({
  from: earlier.from,
  changes: earlier.changes && later.changes && [...earlier.changes, ...later.changes],
})

const isUntried = (key: string) => unsaved.has(key) && !unsaved.get(key)!.refused

async function reachesDisk(key: string): Promise<boolean> {
  do {
    await writeUnsaved()
    // The next write may already be retrying what has just failed.
    while (step) await step
  } while (!frozen && isUntried(key))
  return !unsaved.has(key)
}

function writeFrameValues() {
  cancelFrame()
  for (const [key, make] of [...frameValues]) void writeText(key, make())
}

/** Saves at once and without merging, as the page may be closing. IndexedDB keeps the order of the writes. */
function writeAtOnce() {
  writeFrameValues()
  if (!frozen && opened && unsaved.size > 0) void begin(Promise.all([step, writeBatch(false)]))
}

function cancelFrame() {
  if (frame) cancelAnimationFrame(frame)
  frame = 0
}

function tell(key: string, fromOtherView = false) {
  for (const listener of [...listeners]) listener(key, fromOtherView)
}

const say = (message: Message) => channel?.postMessage(message)

async function inTurn(next: () => Promise<void>) {
  while (step) await step
  await begin(next())
}

/** Later disk operations wait for this one. */
function begin(work: Promise<unknown>) {
  const begun = work.finally(() => {
    if (step === begun) step = undefined
  })
  step = begun
  return begun
}

/** Saves all changes of the same tick in one transaction; changes made while it runs go into the next. */
async function writeUnsaved(): Promise<void> {
  if (frozen) return
  if (!opened) return unsaved.clear()
  await inTurn(async () => {
    await Promise.resolve()
    if (!frozen && unsaved.size > 0) await writeBatch(isShared)
  })
}

async function writeBatch(readsFirst: boolean) {
  const batch = [...unsaved].map(([key, due]): Write => ({ ...due, key, text: values.get(key) }))
  unsaved.clear()
  const kept = (await commit(batch, readsFirst)) ? batch : await commitOneByOne(batch, readsFirst)
  if (kept.length > 0) say({ changed: kept.map(({ key }) => key) })
  const refused = batch.filter((write) => !kept.includes(write) && !renewable.has(write.key))
  for (const { key, from, changes } of refused) {
    const later = unsaved.get(key)
    unsaved.set(key, later ? join({ from, changes }, later) : { from, changes, refused: true })
  }
  if (refused.length > 0) reportTrouble(await findTrouble())
}

/** The errors of a full disk vary, but the database can then still be read, or fails to open with this error. */
async function findTrouble(): Promise<StoreTrouble> {
  try {
    await read((store) => store.count())
    return 'full'
  } catch (error) {
    return (error as Error).name === 'QuotaExceededError' ? 'full' : 'unsaved'
  }
}

async function commit(writes: Write[], readsFirst: boolean): Promise<boolean> {
  try {
    if (readsFirst) await merge(writes)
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
async function commitOneByOne(writes: Write[], readsFirst: boolean): Promise<Write[]> {
  const kept: Write[] = []
  // `writeAtOnce` may have written a newer text meanwhile, which must not be overwritten. If that fails, it reports it.
  // A newer text that is still in `unsaved` is written later.
  const isOutdated = ({ key, text }: Write) => !unsaved.has(key) && values.get(key) !== text
  for (const write of writes) if (isOutdated(write) || (await commit([write], readsFirst))) kept.push(write)
  return kept
}

/** Saves the writes, reapplying their changes to each text that another tab has saved meanwhile. */
async function merge(writes: Write[]) {
  let merged: Entry[] = []
  let isHandedOver = false
  const read = async (store: EntryStore) => {
    // The page is closing: this transaction would not finish, and would block the next one.
    stopReading = () => {
      isHandedOver = true
      // Without `changes`: `writeAtOnce` runs next, and saves whole texts.
      for (const { key, from } of writes) note(key, { from })
      store.transaction.abort()
    }
    const mergeOne = async (write: Write): Promise<Entry> => {
      const { key, text, from, changes, sent } = write
      const stored = changes && (await store.get(key))
      if (stored === undefined || stored !== sent)
        write.sent = stored === from || !changes ? text : changes.reduce((current, change) => change(current), stored)
      return [key, write.sent]
    }
    merged = await Promise.all(writes.map(mergeOne))
    stopReading = () => {}
    return merged
  }
  try {
    await transact(read)
  } catch (error) {
    if (isHandedOver) return
    throw error
  } finally {
    stopReading = () => {}
  }
  for (const [index, [key, text]] of merged.entries()) takeUp({ key, text, known: writes[index]!.text })
}

/** Saves all of the entries or none of them. */
const transact = (list: (store: EntryStore) => Entry[] | Promise<Entry[]>, clear = false) =>
  withDatabaseOnce(openDatabase, async (database) => {
    const transaction = database.transaction('entries', 'readwrite')
    const { store, done } = transaction
    try {
      if (clear) send(store.clear())
      for (const [key, text] of await list(store)) send(text === undefined ? store.delete(key) : store.put(text, key))
      // Otherwise the database waits for further requests, and aborts if the page closes first.
      transaction.commit()
    } catch (error) {
      send(done)
      transaction.abort()
      throw error
    }
    await done
  })

/** Ignores an error that `transact` throws anyway. */
const send = (request: Promise<unknown>) => void request.catch(() => {})

function hear(message: Message) {
  if (message === 'replaced') {
    // This tab still holds the old data, and must not overwrite the new.
    frozen = true
    location.reload()
    return
  }
  isShared = true
  if (message === 'opened') say('present')
  if (message === 'present') onAnswer()
  if (typeof message === 'string') return
  for (const key of message.changed) changedElsewhere.add(key)
  void inTurn(readChanged)
}

/** Messages may arrive late, so the current texts are read from the disk. */
async function readChanged() {
  const keys = [...changedElsewhere]
  changedElsewhere.clear()
  const readAnew = async (key: string) => {
    const known = values.get(key)
    damaged.delete(key)
    const entry = await readEntry(key)
    if (!damaged.has(key)) takeUp({ key, text: entry?.[1], known })
  }
  try {
    if (!frozen) await Promise.all(keys.map(readAnew))
  } catch (error) {
    console.warn('Reading the changes of another tab failed:', error)
    for (const key of keys) changedElsewhere.add(key)
  }
}

/** Updates memory with the stored text, unless it has changed here since `known`. */
function takeUp({ key, text, known }: { key: string; text: string | undefined; known: string | undefined }) {
  if (text === known || values.get(key) !== known || unsaved.has(key) || frameValues.has(key)) return
  if (text === undefined) values.delete(key)
  else values.set(key, text)
  tell(key, true)
}

/** Empties the map between tests. */
export function resetStoreForTests() {
  values.clear()
  frameValues.clear()
  unsaved.clear()
  renewable.clear()
  damaged.clear()
  changedElsewhere.clear()
  cancelFrame()
  frozen = false
}
