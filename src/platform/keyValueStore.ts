import type { DBSchema, IDBPObjectStore } from 'idb'
import { waitFor } from '@/utils/waitFor'
import { indexedDatabase } from './indexedDatabase'

/**
 * The application's key-value store: a map in memory over one indexed store. Reads answer at once. Writes go out at
 * once and in order; each answers whether it was kept. Other open views hear which keys changed, and read them anew.
 *
 * Until `openStore` has run, and in tests without a browser, the map alone serves.
 */

interface StoreSchema extends DBSchema {
  entries: { key: string; value: string }
}
type EntryStore = IDBPObjectStore<StoreSchema, ['entries'], 'entries', 'readwrite'>
type Entry = [key: string, text: string | undefined]
/** Makes the new text of a key from the one that the disk holds. */
type TextChange = (stored: string | undefined) => string
/**
 * What the disk lacks of a key: what was done to its text since `from`, which can be done again to a text that another
 * view has written meanwhile. Without `changes` the newest text replaces whatever lies there.
 */
type Unsaved = { from?: string; changes?: TextChange[]; refused?: boolean }
type Write = Unsaved & { key: string; text: string | undefined }
/** Hears of each key that changes, and whether another view changed it. */
type StoreListener = (key: string, fromOtherView: boolean) => void
/**
 * `closed`: nothing of this run will be kept, and with `noRoom` the full disk is why. `full`: the disk refused something,
 * and may do so again. `damaged`: some of what it holds cannot be read.
 */
export type StoreTrouble = 'closed' | 'noRoom' | 'full' | 'damaged'
type Message = 'opened' | 'present' | 'replaced' | { changed: string[] }

const values = new Map<string, string>()
/** Texts that change many times a second: made when they are read, and written once a frame at most. */
const frameValues = new Map<string, () => string>()
/** Keys whose newest text has not reached the disk; a write that failed stays here for the next one to take along. */
const unsaved = new Map<string, Unsaved>()
/** Keys that another view has written, and this one has yet to read. */
const changedElsewhere = new Set<string>()
/** Keys of texts that can be made anew: one that the disk refuses is dropped. */
const renewable = new Set<string>()
/** Keys whose text the disk holds and cannot give. It stays there until there is something new to keep. */
const damaged = new Set<string>()
const listeners = new Set<StoreListener>()

const VIEW_LOCK = 'solvane_store'
/** A view that the browser has put to sleep answers late, but also hears of this one before it writes again. */
const PATIENCE_MS = 500

let channel: BroadcastChannel | undefined
let opened = false
let frozen = false
/** Whether another view has made itself heard. Until then the disk holds what this one knows. */
let isShared = false
let frame = 0
/** What is being done with the disk; the next step waits for it. */
let step: Promise<void> | undefined
/** Ends the writes that still read what they change, and hands them over to the next one. */
let stopReading = () => {}
/** Called once another view has answered, and so knows of this one. */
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

/** Two views that don't know of each other yet would write over each other: the first write waits for an answer. */
async function meetOthers(answered: Promise<void>) {
  // Without locks, what the others say has to do.
  if (!(await hasOthers().catch(() => false))) return
  isShared = true
  await Promise.race([answered, waitFor(PATIENCE_MS)])
}

/** Each view shares a lock with the others for as long as it is open, so that they can be counted. */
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
    // What could not be read may still be there, and must not be written over.
    frozen = true
    onTrouble((error as Error).name === 'QuotaExceededError' ? 'noRoom' : 'closed')
  }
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

/**
 * Keeps a text; the answer tells whether it has reached the disk. With `change`, which made it from the text before, it
 * leaves in place what another view has changed meanwhile.
 */
export function writeText(key: string, text: string, change?: TextChange): Promise<boolean> {
  const isWhole = !change || frameValues.delete(key) || damaged.has(key)
  const due = isWhole ? {} : { from: values.get(key), changes: [change] }
  frameValues.delete(key)
  renewable.delete(key)
  values.set(key, text)
  return keep(key, due)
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

/** Removes the keys of one kind that name none of the given days: what is made anew daily keeps only today's. */
export function removeOtherDays(prefix: string, ...dateKeys: readonly string[]) {
  for (const key of [...storedKeys(), ...damaged])
    if (key.startsWith(prefix) && !dateKeys.some((dateKey) => key.includes(dateKey))) void removeText(key)
}

/**
 * Lays entries over the store, or empties it first, in one transaction. All other writes wait meanwhile: once this
 * holds they are void, since the application must start anew on the new data; when it fails, nothing has changed and
 * they go out.
 */
export async function replaceStore(entries: [string, string][], { clear }: { clear: boolean }) {
  writeFrameValues()
  while (step) await step
  requireOpenStore()
  frozen = true
  try {
    // A text that the disk refused before goes along, or else the new start would lose it.
    const refused = clear ? [] : [...unsaved.keys()].map((key): Entry => [key, values.get(key)])
    if (opened) await transact(() => [...refused, ...entries], clear)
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

/** Adds to what the disk lacks of a key. */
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
    // The next write may already be taking along what the disk has just refused.
    while (step) await step
  } while (!frozen && isUntried(key))
  return !unsaved.has(key)
}

function writeFrameValues() {
  cancelFrame()
  for (const [key, make] of [...frameValues]) void writeText(key, make())
}

/** The page may not come back: no write waits for its turn or reads any more. The database itself keeps their order. */
function writeAtOnce() {
  writeFrameValues()
  if (!frozen && opened && unsaved.size > 0) void writeBatch(false)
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
  step = next().finally(() => {
    step = undefined
  })
  await step
}

/** One transaction at a time, for all that changes in the same moment; what changes while it runs goes with the next. */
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
  if (refused.length > 0) reportTrouble('full')
}

async function commit(writes: Write[], readsFirst: boolean): Promise<boolean> {
  try {
    if (readsFirst) await merge(writes)
    else await transact(() => writes.map(({ key, text }) => [key, text]))
    return true
  } catch (error) {
    console.warn('The store refused a write:', error)
    return false
  }
}

/** A full store refuses a whole transaction for one large text; the small ones beside it may still fit. */
async function commitOneByOne(writes: Write[], readsFirst: boolean): Promise<Write[]> {
  const kept: Write[] = []
  for (const write of writes) if (writes.length > 1 && (await commit([write], readsFirst))) kept.push(write)
  return kept
}

/** Does the changes once more to each text that another view has written since this one began with it. */
async function merge(writes: Write[]) {
  let merged: Entry[] = []
  let isHandedOver = false
  const read = async (store: EntryStore) => {
    // The page closes: this transaction would end with it, and hold up the one that follows.
    stopReading = () => {
      isHandedOver = true
      for (const { key, from } of writes) note(key, { from })
      store.transaction.abort()
    }
    const mergeOne = async ({ key, text, from, changes }: Write): Promise<Entry> => {
      const stored = changes && (await store.get(key))
      return [key, stored === from || !changes ? text : changes.reduce((current, change) => change(current), stored)]
    }
    merged = await whileOpen(store.transaction, Promise.all(writes.map(mergeOne))).finally(() => {
      stopReading = () => {}
    })
    return merged
  }
  try {
    await transact(read)
  } catch (error) {
    if (isHandedOver) return
    throw error
  }
  for (const [index, [key, text]] of merged.entries()) takeUp(key, text, writes[index]!.text)
}

/** Makes all of the changes or none of them. */
async function transact(list: (store: EntryStore) => Entry[] | Promise<Entry[]>, clear = false) {
  const database = await openDatabase()
  const transaction = database.transaction('entries', 'readwrite')
  const { store, done } = transaction
  try {
    if (clear) send(store.clear())
    for (const [key, text] of await list(store)) send(text === undefined ? store.delete(key) : store.put(text, key))
    // Without this the database waits for the page's next word, and drops everything when the page closes first.
    transaction.commit()
  } catch (error) {
    send(done)
    transaction.abort()
    throw error
  }
  await whileOpen(transaction, done)
}

/**
 * Waits for a part of a transaction, and fails when the browser closes the database, as it does on a full disk: one that
 * begins in that moment never tells of its end, and all later writes would wait for it.
 */
const whileOpen = <Result>({ db }: EntryStore['transaction'], part: Promise<Result>): Promise<Result> =>
  new Promise((resolve, reject) => {
    const fail = () => reject(new Error('The browser has closed the database'))
    db.addEventListener('close', fail)
    part.finally(() => db.removeEventListener('close', fail)).then(resolve, reject)
  })

/** A failed request ends its transaction, whose own failure is the one that counts. */
const send = (request: Promise<unknown>) => void request.catch(() => {})

function hear(message: Message) {
  if (message === 'replaced') {
    // This view still holds the old data and must not write it over the new.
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

/** What another view tells may be late; the disk knows what holds now. */
async function readChanged() {
  const keys = [...changedElsewhere]
  changedElsewhere.clear()
  const readAnew = async (key: string) => {
    const known = values.get(key)
    damaged.delete(key)
    const entry = await readEntry(key)
    if (!damaged.has(key)) takeUp(key, entry?.[1], known)
  }
  if (!frozen) await Promise.all(keys.map(readAnew))
}

/** Takes over what the disk holds, unless the text has changed here since it was `known`. */
function takeUp(key: string, text: string | undefined, known: string | undefined) {
  if (text === known || values.get(key) !== known || unsaved.has(key) || frameValues.has(key)) return
  if (text === undefined) values.delete(key)
  else values.set(key, text)
  tell(key, true)
}

/** Empties the map between tests. */
export function forgetEverything() {
  values.clear()
  frameValues.clear()
  unsaved.clear()
  renewable.clear()
  damaged.clear()
  changedElsewhere.clear()
  cancelFrame()
  frozen = false
}
