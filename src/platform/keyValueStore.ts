import type { DBSchema } from 'idb'
import { indexedDatabase } from './indexedDatabase'

/**
 * The application's key-value store: a map in memory over one indexed store. Reads answer at once. Writes go out at
 * once and in order; each answers whether it was kept. Other open views hear of every change.
 *
 * Until `openStore` has run, and in tests without a browser, the map alone serves.
 */

interface StoreSchema extends DBSchema {
  entries: { key: string; value: string }
}
type Change = [key: string, text: string | undefined]
/** Hears of each key that changes, and whether another view changed it. */
type StoreListener = (key: string, fromOtherView: boolean) => void
/**
 * `closed`: nothing of this run will be kept, and with `noRoom` the full disk is why. `full`: the disk refused something,
 * and may do so again. `damaged`: some of what it holds cannot be read.
 */
export type StoreTrouble = 'closed' | 'noRoom' | 'full' | 'damaged'
type Message = { changes: Change[] } | { replaced: true }

const values = new Map<string, string>()
/** Texts that change many times a second: made when they are read, and written once a frame at most. */
const frameValues = new Map<string, () => string>()
/** Keys whose newest text has not reached the disk; a write that failed stays here for the next one to take along. */
const unsaved = new Set<string>()
/** Keys of texts that can be made anew: one that the disk refuses is dropped. */
const renewable = new Set<string>()
/** Keys whose text the disk holds and cannot give. It stays there until there is something new to keep. */
const damaged = new Set<string>()
const listeners = new Set<StoreListener>()

let channel: BroadcastChannel | undefined
let opened = false
let frozen = false
let frame = 0
let writing: Promise<unknown> | undefined
let reportTrouble: (trouble: StoreTrouble) => void = () => {}

const openDatabase = indexedDatabase<StoreSchema>('solvane_store', 1, (db) => void db.createObjectStore('entries'))

/** Loads every entry. Runs once, before the first screen. */
export async function openStore(onTrouble: (trouble: StoreTrouble) => void) {
  reportTrouble = onTrouble
  opened = true
  try {
    for (const [key, text] of await readEntries()) values.set(key, text)
    if (damaged.size > 0) onTrouble('damaged')
  } catch (error) {
    console.error('The store could not be opened:', error)
    // What could not be read may still be there, and must not be written over.
    frozen = true
    onTrouble((error as Error).name === 'QuotaExceededError' ? 'noRoom' : 'closed')
  }
  channel = new BroadcastChannel('solvane_store')
  channel.onmessage = ({ data }: MessageEvent<Message>) => hear(data)
  document.addEventListener('visibilitychange', () => document.hidden && writeAtOnce())
  addEventListener('pagehide', writeAtOnce)
}

/** One unreadable text fails the reading of all, and must not cost the others. */
async function readEntries(): Promise<[string, string][]> {
  const database = await openDatabase()
  const { store, done } = database.transaction('entries')
  try {
    const [keys, texts] = await Promise.all([store.getAllKeys(), store.getAll(), done])
    return keys.map((key, index) => [key, texts[index]!])
  } catch (error) {
    console.warn('The store could not be read at once:', error)
    const entries = (await database.getAllKeys('entries')).map(readEntry)
    return (await Promise.all(entries)).filter((entry) => entry !== undefined)
  }
}

async function readEntry(key: string): Promise<[string, string] | undefined> {
  const { store, done } = (await openDatabase()).transaction('entries')
  try {
    const [text] = await Promise.all([store.get(key), done])
    return text === undefined ? undefined : [key, text]
  } catch (error) {
    console.error('A stored text is damaged:', key, error)
    damaged.add(key)
    return undefined
  }
}

export const damagedKeys = () => [...damaged].sort()

export function readText(key: string): string | undefined {
  const make = frameValues.get(key)
  if (!make) return values.get(key)
  const text = make()
  frameValues.set(key, () => text)
  return text
}

/** Keeps a text; the answer tells whether it has reached the disk. */
export function writeText(key: string, text: string): Promise<boolean> {
  frameValues.delete(key)
  renewable.delete(key)
  values.set(key, text)
  return keep(key)
}

/** Keeps a text that can be made anew at any time: when there is no room for it, nobody needs to know. */
export function writeRenewableText(key: string, text: string) {
  void writeText(key, text)
  renewable.add(key)
}

/** Keeps what the application fills in by itself, but not in place of a text that it could not read. */
export function fillText(key: string, text: string) {
  if (damaged.has(key)) values.set(key, text)
  else void writeText(key, text)
}

export function removeText(key: string): Promise<boolean> {
  frameValues.delete(key)
  if (!values.delete(key) && !damaged.has(key)) return Promise.resolve(true)
  return keep(key)
}

/** Keeps a text that may change again within the frame: only the frame's last one is made and written. */
export function writeTextSoon(key: string, make: () => string) {
  frameValues.set(key, make)
  tell(key)
  if (typeof requestAnimationFrame !== 'function' || document.hidden) writeFrameValues()
  else frame ||= requestAnimationFrame(writeFrameValues)
}

/** Whether the newest text of a key has reached the disk, for messages that tell of a success. */
export async function isKept(key: string): Promise<boolean> {
  writeFrameValues()
  return reachesDisk(key)
}

/** For what deals with the store as a whole: one that could not be read only seems to be empty. */
export function requireOpenStore() {
  if (frozen) throw new Error('本地存储没有打开，请重新启动应用。')
}

export const storedKeys = () => [...new Set([...values.keys(), ...frameValues.keys()])]

export function onStoreChange(listener: StoreListener) {
  listeners.add(listener)
  return () => void listeners.delete(listener)
}

/** Removes the keys of one kind that don't name the given day: what is made anew daily keeps only today's. */
export function removeOtherDays(prefix: string, dateKey: string) {
  for (const key of [...storedKeys(), ...damaged])
    if (key.startsWith(prefix) && !key.includes(dateKey)) void removeText(key)
}

/**
 * Lays entries over the store, or empties it first, in one transaction. All other writes wait meanwhile: once this
 * holds they are void, since the application must start anew on the new data; when it fails, nothing has changed and
 * they go out.
 */
export async function replaceStore(entries: [string, string][], { clear }: { clear: boolean }) {
  writeFrameValues()
  while (writing) await writing
  requireOpenStore()
  frozen = true
  try {
    // A text that the disk refused before goes along, or else the new start would lose it.
    const refused = clear ? [] : listChanges([...unsaved])
    if (opened) await transact([...refused, ...entries], clear)
    if (clear) values.clear()
    for (const [key, text] of entries) values.set(key, text)
    channel?.postMessage({ replaced: true } satisfies Message)
  } catch (error) {
    frozen = false
    void writeUnsaved()
    throw error
  }
}

function keep(key: string): Promise<boolean> {
  unsaved.add(key)
  damaged.delete(key)
  tell(key)
  return reachesDisk(key)
}

async function reachesDisk(key: string): Promise<boolean> {
  await writeUnsaved()
  // The next write may already be taking along what the disk has just refused.
  while (writing) await writing
  return !unsaved.has(key)
}

function writeFrameValues() {
  cancelFrame()
  for (const [key, make] of [...frameValues]) void writeText(key, make())
}

/** The page may not come back: no write waits for its turn any more. The database itself keeps their order. */
function writeAtOnce() {
  writeFrameValues()
  if (!frozen && opened && unsaved.size > 0) void writeBatch([...unsaved])
}

function cancelFrame() {
  if (frame) cancelAnimationFrame(frame)
  frame = 0
}

function tell(key: string, fromOtherView = false) {
  for (const listener of [...listeners]) listener(key, fromOtherView)
}

/** One transaction at a time, for all that changes in the same moment; what changes while it runs goes with the next. */
async function writeUnsaved(): Promise<void> {
  if (frozen) return
  if (!opened) return unsaved.clear()
  while (writing) await writing
  if (frozen || unsaved.size === 0) return
  writing = Promise.resolve().then(() => writeBatch([...unsaved]))
  await writing
}

async function writeBatch(keys: string[]) {
  try {
    for (const key of keys) unsaved.delete(key)
    const changes = listChanges(keys)
    const kept = (await commit(changes)) ? changes : await commitOneByOne(keys)
    if (kept.length > 0) channel?.postMessage({ changes: kept } satisfies Message)
    const keptKeys = new Set(kept.map(([key]) => key))
    const refused = keys.filter((key) => !keptKeys.has(key) && !renewable.has(key))
    for (const key of refused) unsaved.add(key)
    if (refused.length > 0) reportTrouble('full')
  } finally {
    writing = undefined
  }
}

const listChanges = (keys: string[]) => keys.map((key): Change => [key, values.get(key)])

async function commit(changes: Change[]): Promise<boolean> {
  try {
    await transact(changes)
    return true
  } catch (error) {
    console.warn('The store refused a write:', error)
    return false
  }
}

/** A full store refuses a whole transaction for one large text; the small ones beside it may still fit. */
async function commitOneByOne(keys: string[]): Promise<Change[]> {
  const kept: Change[] = []
  for (const key of keys) {
    const changes = listChanges([key])
    if (keys.length > 1 && (await commit(changes))) kept.push(...changes)
  }
  return kept
}

/** Makes all of the changes or none of them. */
async function transact(changes: Change[], clear = false) {
  const database = await openDatabase()
  const transaction = database.transaction('entries', 'readwrite')
  const { store, done } = transaction
  try {
    if (clear) send(store.clear())
    for (const [key, text] of changes) send(text === undefined ? store.delete(key) : store.put(text, key))
    // Without this the database waits for the page's next word, and drops everything when the page closes first.
    transaction.commit()
  } catch (error) {
    send(done)
    transaction.abort()
    throw error
  }
  await done
}

/** A failed request ends its transaction, whose own failure is the one that counts. */
const send = (request: Promise<unknown>) => void request.catch(() => {})

function hear(message: Message) {
  if ('replaced' in message) {
    // This view still holds the old data and must not write it over the new.
    frozen = true
    location.reload()
    return
  }
  for (const [key, text] of message.changes) {
    damaged.delete(key)
    if (unsaved.has(key) || frameValues.has(key)) continue
    if (text === undefined) values.delete(key)
    else values.set(key, text)
    tell(key, true)
  }
}

/** Empties the map between tests. */
export function forgetEverything() {
  values.clear()
  frameValues.clear()
  unsaved.clear()
  renewable.clear()
  damaged.clear()
  cancelFrame()
  frozen = false
}
