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
import { endEdit, readEdit } from './unsavedEdits'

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
const readDocuments = (given: Record<string, unknown>): ReaderDocs =>
  Object.fromEntries(
    Object.entries(given).flatMap(([id, value]) => {
      const result = safeParse(StoredDocument, value)
      return result.success ? [[id, result.output]] : []
    }),
  )

export const readerDocs = storedValue<ReaderDocs>(
  READER_DOCS_KEY,
  pipe(record(string(), unknown()), transform(readDocuments)),
  () => ({}),
)

type Fields = Record<string, unknown>
const isFields = (value: unknown): value is Fields => is(record(string(), unknown()), value)

function cleanEntry(given: Fields, index: number): ReaderHistoryEntry {
  const textOr = (value: unknown, usual: string) => (typeof value === 'string' ? value : usual)
  const name = textOr(given.name, '未命名')
  const usualFormat = given.isMarkdown === true ? 'markdown' : getDocumentFormat(name)
  return {
    id: textOr(given.id, String(Date.now() + index)),
    name,
    path: textOr(given.path, name),
    format: FORMATS.find((format) => format === given.format) ?? usualFormat,
    source: SOURCES.find((source) => source === given.source) ?? 'file',
    lastOpened: textOr(given.lastOpened, new Date().toISOString()),
    size: typeof given.size === 'number' ? given.size : 0,
    ...(typeof given.encoding === 'string' && { encoding: given.encoding }),
  }
}

const uniqueByPath = (entries: ReaderHistoryEntry[]) =>
  [...new Map(entries.toReversed().map((entry) => [entry.path, entry])).values()].toReversed()

export const readerHistory = storedValue<ReaderHistoryEntry[]>(
  READER_HISTORY_KEY,
  pipe(
    array(unknown()),
    transform((list) => uniqueByPath(list.filter(isFields).map(cleanEntry))),
  ),
  () => listAsCreated(Object.entries(readerDocs.read())),
)

const pathOfCreated = (id: string, name: string) => `local://${id}/${name}`

/** Creates history entries for texts without one. */
const listAsCreated = (documents: [id: string, document: ReaderDocument][]) =>
  documents
    .map(
      ([id, { name, content, format, updatedAt }]): ReaderHistoryEntry => ({
        id,
        name,
        path: pathOfCreated(id, name),
        format,
        source: 'local',
        lastOpened: updatedAt,
        size: content.length,
      }),
    )
    .sort((one, other) => other.lastOpened.localeCompare(one.lastOpened))

const wasSavedHere = (id: string, document: ReaderDocument | undefined) =>
  document !== undefined && Date.parse(document.updatedAt) > Number(id)

/** Whether the text was written or edited here. It then exists nowhere else, and is never removed automatically. */
export const isWrittenHere = ({ id, source }: ReaderHistoryEntry) =>
  source === 'local' || wasSavedHere(id, readerDocs.read()[id]) || readEdit(id) !== undefined

/** Migrates older histories. Restores texts without an entry if they were written here, and deletes the others. */
export function initReaderHistory() {
  const stored = readText(READER_HISTORY_KEY)
  const entries = readerHistory.read()
  const docs = { ...listInlineTexts(parseJson(stored), entries), ...readerDocs.read() }
  const listed = new Set(entries.map(({ id }) => id))
  const lost = Object.entries(docs).filter(([id]) => !listed.has(id))
  const found = lost.filter(([id, document]) => wasSavedHere(id, document) || readEdit(id))
  const forgotten = lost.filter((one) => !found.includes(one)).map(([id]) => id)
  const history = [...entries, ...listAsCreated(found)]
  if (history.length > 0 && JSON.stringify(history) !== stored) void readerHistory.write(history)
  if (forgotten.length > 0 || Object.keys(docs).length > Object.keys(readerDocs.read()).length)
    void readerDocs.write(without(docs, forgotten))
}

/** Older history entries contained their texts, and some had no id. */
function listInlineTexts(stored: unknown, entries: readonly ReaderHistoryEntry[]): ReaderDocs {
  const older = (Array.isArray(stored) ? stored : []).filter(isFields)
  const texts = new Map(
    older.map((given, index) => [cleanEntry(given, index).path, given.content] as const).toReversed(),
  )
  return Object.fromEntries(
    entries.flatMap(({ id, name, path, format, encoding }) => {
      const content = texts.get(path)
      if (typeof content !== 'string' || content === '') return []
      return [[id, { name, content, format, encoding, updatedAt: new Date().toISOString() }]]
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
    .map((other) =>
      other.path === entry.path && isWrittenHere(other)
        ? { ...other, path: pathOfCreated(other.id, other.name) }
        : other,
    )
    .filter(({ path }) => path !== entry.path)
  const excess = Math.max(0, others.length + 1 - LONGEST_HISTORY)
  const mayLeave = others.filter((other) => !isWrittenHere(other))
  const leaving = mayLeave.slice(Math.max(0, mayLeave.length - excess))
  return [entry, ...others.filter((other) => !leaving.includes(other))]
}

/** Saves a document, and puts it at the front of the history. If saving either fails, undoes both. */
async function keepDocument(entry: ReaderHistoryEntry, document: ReaderDocument): Promise<boolean> {
  const [historyBefore, docsBefore] = [readerHistory.read(), readerDocs.read()]
  const history = pushReaderHistory(entry, historyBefore)
  const leaving = historyBefore.map(({ id }) => id).filter((id) => !history.some((other) => other.id === id))
  const saving = [
    readerHistory.change((entries) => pushReaderHistory(entry, entries)),
    readerDocs.change((docs) => ({ ...without(docs, leaving), [entry.id]: document })),
  ]
  const [historyAfter, docsAfter] = [readerHistory.read(), readerDocs.read()]
  if (await areAllSaved(saving)) return true
  if (readerHistory.read() === historyAfter) void readerHistory.write(historyBefore)
  if (readerDocs.read() === docsAfter) void readerDocs.write(docsBefore)
  return false
}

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
export async function addDocument({ content, path, size, ...given }: NewDocument): Promise<string | undefined> {
  const id = createDocumentId()
  const lastOpened = new Date(Number(id)).toISOString()
  const { name, encoding, format = getDocumentFormat(name) } = given
  const entry: ReaderHistoryEntry = {
    id,
    name,
    path: path ?? pathOfCreated(id, name),
    format,
    source: given.source,
    lastOpened,
    size: size ?? content.length,
    ...(encoding && { encoding }),
  }
  const updatedAt = given.source === 'local' ? laterThan(id) : lastOpened
  const isKept = await keepDocument(entry, { name, content, format, encoding, updatedAt })
  return isKept ? id : undefined
}

/** An `updatedAt` later than the id marks a document as written here, see `wasSavedHere`. */
const laterThan = (id: string) => new Date(Math.max(Date.now(), Number(id) + 1)).toISOString()

/** Replaces the name and the text of a document. */
export function saveDocument(entry: ReaderHistoryEntry, name: string, content: string): Promise<boolean> {
  const format = getDocumentFormat(name)
  const updatedAt = laterThan(entry.id)
  return keepDocument(
    { ...entry, name, format, lastOpened: new Date().toISOString(), size: content.length },
    { name, content, format, encoding: entry.encoding, updatedAt },
  )
}

/** Moves a document to the front of the history. */
export const touchDocument = (entry: ReaderHistoryEntry) =>
  void readerHistory.change((entries) => pushReaderHistory({ ...entry, lastOpened: new Date().toISOString() }, entries))

export async function removeHistoryDocument(id: string) {
  const leaving = readerHistory.change((entries) => entries.filter((entry) => entry.id !== id))
  endEdit(id)
  await Promise.all([leaving, readerDocs.change((docs) => without(docs, [id]))])
}
