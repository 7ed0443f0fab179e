/** The documents of the reader: a history, newest first, and their texts, which are stored separately. */

import {
  array,
  fallback,
  type InferOutput,
  is,
  object,
  optional,
  picklist,
  pipe,
  record,
  safeParse,
  string,
  transform,
  unknown,
} from 'valibot'
import { readText } from '@/platform/keyValueStore'
import { areAllSaved, parseJson, storedValue } from '@/platform/storedValue'
import { type DocumentFormat, FORMATS, getDocumentFormat } from './documentNames'
import { clearEdit, readEdit } from './unsavedEdits'

export const READER_HISTORY_KEY = 'solvane_reader_history'
export const READER_DOCS_KEY = 'solvane_reader_docs'
const LONGEST_HISTORY = 50

const SOURCES = ['local', 'file', 'external'] as const
type DocumentSource = (typeof SOURCES)[number]

export type ReaderHistoryEntry = {
  /** When the document was added, in epoch milliseconds. */
  id: string
  name: string
  /** Identifies the source: opening the same file again replaces the entry. */
  path: string
  format: DocumentFormat
  source: DocumentSource
  lastOpened: string
  /** The bytes of an opened file, but the characters of any other text. */
  size: number
  encoding?: string
}

const StoredDocument = object({
  name: fallback(string(), '未命名'),
  content: string(),
  format: fallback(picklist(FORMATS), 'text'),
  encoding: optional(string()),
  updatedAt: fallback(string(), ''),
})
type ReaderDocument = InferOutput<typeof StoredDocument>
type ReaderDocs = Readonly<Record<string, ReaderDocument>>

/** Drops invalid documents, and keeps the others. */
const pickValidDocuments = (documents: Record<string, unknown>): ReaderDocs =>
  Object.fromEntries(
    Object.entries(documents).flatMap(([id, value]) => {
      const result = safeParse(StoredDocument, value)
      return result.success ? [[id, result.output]] : []
    }),
  )

export const readerDocs = storedValue<ReaderDocs>(
  READER_DOCS_KEY,
  pipe(record(string(), unknown()), transform(pickValidDocuments)),
  () => ({}),
)

type Fields = Record<string, unknown>
const isFields = (value: unknown): value is Fields => is(record(string(), unknown()), value)

/** Converts an entry of any earlier version, and fills in missing fields. The index keeps generated ids unique. */
function repairEntry(stored: Fields, index: number): ReaderHistoryEntry {
  const textOr = (value: unknown, defaultText: string) => (typeof value === 'string' ? value : defaultText)
  const name = textOr(stored.name, '未命名')
  const defaultFormat = stored.isMarkdown === true ? 'markdown' : getDocumentFormat(name)
  return {
    id: textOr(stored.id, String(Date.now() + index)),
    name,
    path: textOr(stored.path, name),
    format: FORMATS.find((format) => format === stored.format) ?? defaultFormat,
    source: SOURCES.find((source) => source === stored.source) ?? 'file',
    lastOpened: textOr(stored.lastOpened, new Date().toISOString()),
    size: typeof stored.size === 'number' ? stored.size : 0,
    ...(typeof stored.encoding === 'string' && { encoding: stored.encoding }),
  }
}

/** Keeps the newest entry of each path. */
const uniqueByPath = (entries: ReaderHistoryEntry[]) =>
  [...new Map(entries.toReversed().map((entry) => [entry.path, entry])).values()].toReversed()

/** If the stored history is missing or unreadable, it lists all saved texts. */
export const readerHistory = storedValue<ReaderHistoryEntry[]>(
  READER_HISTORY_KEY,
  pipe(
    array(unknown()),
    transform((list) => uniqueByPath(list.filter(isFields).map(repairEntry))),
  ),
  () => createHistoryEntries(Object.entries(readerDocs.read())),
)

const createLocalPath = (id: string, name: string) => `local://${id}/${name}`

/** Creates history entries for texts without one. */
const createHistoryEntries = (documents: [id: string, document: ReaderDocument][]) =>
  documents
    .map(
      ([id, { name, content, format, updatedAt }]): ReaderHistoryEntry => ({
        id,
        name,
        path: createLocalPath(id, name),
        format,
        source: 'local',
        lastOpened: updatedAt,
        size: content.length,
      }),
    )
    .sort((a, b) => b.lastOpened.localeCompare(a.lastOpened))

/** The id is the time at which a document was added. Only a text that was saved here has a later `updatedAt`. */
const wasSavedHere = (id: string, document: ReaderDocument | undefined) =>
  document !== undefined && Date.parse(document.updatedAt) > Number(id)

/** The `updatedAt` of a text that is saved here: the current time, but at least a millisecond after the id. */
const getSavedHereTime = (id: string) => new Date(Math.max(Date.now(), (Number(id) || 0) + 1)).toISOString()

/** Whether the text was written or edited here. It then exists nowhere else, and is never removed automatically. */
export const isWrittenHere = ({ id, source }: ReaderHistoryEntry) =>
  source === 'local' || wasSavedHere(id, readerDocs.read()[id]) || readEdit(id) !== undefined

/** Runs when the reader opens: migrates older histories, and deals with texts that have no entry. */
export function initReaderHistory() {
  const stored = readText(READER_HISTORY_KEY)
  const entries = readerHistory.read()
  moveInlineTexts(parseJson(stored), entries)
  const restored = createHistoryEntries(removeOutdatedTexts(entries))
  const history = [...entries, ...restored]
  if (history.length > 0 && JSON.stringify(history) !== stored) void readerHistory.write(history)
}

/** Saves the texts of older history entries as documents. */
function moveInlineTexts(stored: unknown, entries: readonly ReaderHistoryEntry[]) {
  const docs = readerDocs.read()
  const inlineTexts = listInlineTexts(stored, entries)
  const hasNewTexts = Object.keys(inlineTexts).some((id) => !(id in docs))
  if (hasNewTexts) void readerDocs.write({ ...inlineTexts, ...docs })
}

/** Deletes texts without an entry, except those that were written here. Returns these, to be listed again. */
function removeOutdatedTexts(entries: readonly ReaderHistoryEntry[]) {
  const docs = readerDocs.read()
  const listedIds = new Set(entries.map(({ id }) => id))
  const unlisted = Object.entries(docs).filter(([id]) => !listedIds.has(id))
  const written = unlisted.filter(([id, document]) => wasSavedHere(id, document) || readEdit(id))
  const outdatedIds = unlisted.filter((document) => !written.includes(document)).map(([id]) => id)
  if (outdatedIds.length > 0) void readerDocs.write(without(docs, outdatedIds))
  return written
}

/**
 * Older history entries contained their texts, and some had no id, so texts are found by path: the newest of each. As
 * nobody knows whether they were written here, all count as such, and are never removed automatically.
 */
function listInlineTexts(stored: unknown, entries: readonly ReaderHistoryEntry[]): ReaderDocs {
  const older = (Array.isArray(stored) ? stored : []).filter(isFields)
  const texts = new Map(
    older.map((entry, index) => [repairEntry(entry, index).path, entry.content] as const).toReversed(),
  )
  return Object.fromEntries(
    entries.flatMap(({ id, name, path, format, encoding }) => {
      const content = texts.get(path)
      if (typeof content !== 'string' || content === '') return []
      return [[id, { name, content, format, encoding, updatedAt: getSavedHereTime(id) }]]
    }),
  )
}

const without = (docs: ReaderDocs, ids: readonly string[]): ReaderDocs =>
  Object.fromEntries(Object.entries(docs).filter(([id]) => !ids.includes(id)))

/** Puts an entry at the front. If the history is full, drops the oldest entries that were only read. */
function pushReaderHistory(entry: ReaderHistoryEntry, entries: readonly ReaderHistoryEntry[]): ReaderHistoryEntry[] {
  // An edited copy of the same file stays in the history, under its own path.
  const others = entries
    .filter(({ id }) => id !== entry.id)
    .map((other) => {
      const isEditedCopy = other.path === entry.path && isWrittenHere(other)
      return isEditedCopy ? { ...other, path: createLocalPath(other.id, other.name) } : other
    })
    .filter(({ path }) => path !== entry.path)
  const excess = Math.max(0, others.length + 1 - LONGEST_HISTORY)
  const removable = others.filter((other) => !isWrittenHere(other))
  const dropped = removable.slice(Math.max(0, removable.length - excess))
  return [entry, ...others.filter((other) => !dropped.includes(other))]
}

/**
 * Changes the history, deletes the texts of entries that are no longer in it, and saves those in `added`. If saving any
 * of this fails, undoes all of it.
 */
async function changeHistory(
  change: (entries: ReaderHistoryEntry[]) => ReaderHistoryEntry[],
  added: ReaderDocs = {},
): Promise<boolean> {
  const historyBefore = readerHistory.read()
  const docsBefore = readerDocs.read()
  const savingHistory = readerHistory.change(change)
  const historyAfter = readerHistory.read()
  const remainingIds = new Set(historyAfter.map(({ id }) => id))
  const droppedIds = historyBefore.map(({ id }) => id).filter((id) => !remainingIds.has(id))
  const savingDocs = readerDocs.change((docs) => ({ ...without(docs, droppedIds), ...added }))
  const docsAfter = readerDocs.read()
  if (await areAllSaved([savingHistory, savingDocs])) return true
  // Later changes stay.
  if (readerHistory.read() === historyAfter) void readerHistory.write(historyBefore)
  if (readerDocs.read() === docsAfter) void readerDocs.write(docsBefore)
  return false
}

/** Saves a document, and puts it at the front of the history. */
const saveWithHistory = (entry: ReaderHistoryEntry, document: ReaderDocument) =>
  changeHistory((entries) => pushReaderHistory(entry, entries), { [entry.id]: document })

function createDocumentId(): string {
  const docs = readerDocs.read()
  let moment = Date.now()
  while (String(moment) in docs) moment++
  return String(moment)
}

type NewDocument = Pick<ReaderHistoryEntry, 'name' | 'source' | 'encoding'> & {
  content: string
  /** Generated if the document is created here. */
  path?: string
  size?: number
  format?: DocumentFormat
}

/** Adds a document; resolves to its id, or to `undefined` if saving fails. */
export async function addDocument(document: NewDocument): Promise<string | undefined> {
  const { name, source, content, encoding, path, size, format = getDocumentFormat(name) } = document
  const id = createDocumentId()
  const lastOpened = new Date(Number(id)).toISOString()
  const entry: ReaderHistoryEntry = {
    id,
    name,
    path: path ?? createLocalPath(id, name),
    format,
    source,
    lastOpened,
    size: size ?? content.length,
    ...(encoding && { encoding }),
  }
  const updatedAt = source === 'local' ? getSavedHereTime(id) : lastOpened
  const isSaved = await saveWithHistory(entry, { name, content, format, encoding, updatedAt })
  return isSaved ? id : undefined
}

/** Replaces the name and the text of a document. */
export function saveDocument(entry: ReaderHistoryEntry, name: string, content: string): Promise<boolean> {
  const format = getDocumentFormat(name)
  return saveWithHistory(
    { ...entry, name, format, lastOpened: new Date().toISOString(), size: content.length },
    { name, content, format, encoding: entry.encoding, updatedAt: getSavedHereTime(entry.id) },
  )
}

/** Moves a document to the front of the history. */
export const touchDocument = (entry: ReaderHistoryEntry) =>
  void readerHistory.change((entries) => pushReaderHistory({ ...entry, lastOpened: new Date().toISOString() }, entries))

/** Removes a document and its text. Resolves to `false`, and changes nothing, if saving fails. */
export async function removeHistoryDocument(id: string): Promise<boolean> {
  const isSaved = await changeHistory((entries) => entries.filter((entry) => entry.id !== id))
  if (isSaved) clearEdit(id)
  return isSaved
}
