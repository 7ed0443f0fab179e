import { check, type GenericSchema, optional, pipe, safeParse, string, transform, unknown } from 'valibot'
import { parseDateKey } from '@/utils/days'
import { fnv1a32 } from '@/utils/random'
import { onStoreChange, readText, writeText } from './keyValueStore'

/**
 * A JSON value saved on the device, and validated when it is read. If any of it is invalid, its text is set aside:
 * saved under another key, before anything can overwrite it.
 */
export type StoredValue<T> = {
  key: string
  /** The same object until the text changes, as `useSyncExternalStore` requires. */
  read: () => T
  /** Resolves to `false` if the value could not be saved. */
  write: (value: T) => Promise<boolean>
  /**
   * Applies a change to the current value, and again if another tab has saved a different one meanwhile (except in
   * secrets). If saving fails, it is retried with the next write.
   */
  change: (apply: (current: T) => T) => Promise<boolean>
  subscribe: (listener: () => void) => () => void
}

/** Where a text is stored: key-value store or secrets. */
export type TextPlace = {
  key: string
  read: () => string | undefined
  /**
   * `change` computed the text from the previous one. It may be called again, with a text that another tab has saved
   * meanwhile.
   */
  write: (text: string, change?: (stored: string | undefined) => string) => Promise<boolean>
  subscribe: (listener: () => void) => () => void
  setAside: (text: string) => void
}

/** Returns the default value; given an invalid one, it can reuse the valid parts. */
type CreateDefault<T> = (invalid?: unknown) => T

/** A value that is saved in the key-value store. */
export const storedValue = <T>(
  key: string,
  schema: GenericSchema<unknown, T>,
  createDefault: CreateDefault<T>,
): StoredValue<T> => storedIn(getStorePlace(key), schema, createDefault)

/** A value whose text is saved in `place`. */
export const storedIn = <T>(
  place: TextPlace,
  schema: GenericSchema<unknown, T>,
  createDefault: CreateDefault<T>,
): StoredValue<T> =>
  createStoredValue(place, createDefault, (value) => {
    const result = safeParse(schema, value)
    return result.success ? { value: result.output, complete: true } : { value: createDefault(value), complete: false }
  })

const getStorePlace = (key: string): TextPlace => ({
  key,
  ...plainText(key),
  write: (text, change) => writeText(key, text, change),
  setAside: (text) => setAside(key, text),
})

/** A text that is not JSON, for components that subscribe to it; `writeText` changes it. */
export const plainText = (key: string): Pick<StoredValue<string | undefined>, 'read' | 'subscribe'> => ({
  read: () => readText(key),
  subscribe: (listener) => onStoreChange((changed) => changed === key && listener()),
})

export type StoredList<T> = StoredValue<T[]> & {
  /** Adds an item at the front, and drops the last ones beyond the limit. */
  add: (item: T) => Promise<boolean>
}

/** A list whose records are validated one by one. Drops invalid ones, and sets the old text aside. */
export function storedList<T>(
  key: string,
  record: GenericSchema<unknown, T>,
  options: { limit?: number } = {},
): StoredList<T> {
  const limit = options.limit ?? Number.POSITIVE_INFINITY
  const list = createStoredValue<T[]>(
    getStorePlace(key),
    () => [],
    (value) => {
      const { value: items, complete } = checkRecords(record, value)
      return { value: items.slice(0, limit), complete }
    },
    (items) => `[${items.map(toRecordText).join()}]`,
  )
  const change: typeof list.change = (apply) => list.change((items) => apply(items).slice(0, limit))
  return { ...list, change, add: (item) => change((items) => [item, ...items]) }
}

/** Caches the JSON of each record, as usually one has changed. Never mutate records: the old JSON would be saved. */
const recordTexts = new WeakMap<object, string>()

function toRecordText(record: unknown): string {
  if (typeof record !== 'object' || record === null) return JSON.stringify(record)
  const text = recordTexts.get(record) ?? JSON.stringify(record)
  recordTexts.set(record, text)
  return text
}

/** For values that are saved together. Resolves to `false` if any of them could not be saved. */
export const areAllSaved = async (saving: readonly Promise<boolean>[]) => (await Promise.all(saving)).every(Boolean)

/** Replaces the whole value, as an import does; restores the previous one if saving fails. */
export const saveValue = <T>(stored: StoredValue<T>, value: T) => saveOrRestore(stored, () => stored.write(value))

/** Changes a value; restores the previous one if saving fails. */
export const saveChange = <T>(stored: StoredValue<T>, apply: (current: T) => T) =>
  saveOrRestore(stored, () => stored.change(apply))

async function saveOrRestore<T>(stored: StoredValue<T>, save: () => Promise<boolean>): Promise<boolean> {
  const before = stored.read()
  const saving = save()
  const after = stored.read()
  const isSaved = await saving
  if (!isSaved && stored.read() === after) void stored.write(before)
  return isSaved
}

/**
 * Changes some fields of a record, and restores their previous values if saving fails. For forms that report whether
 * they were saved.
 */
export async function saveFields<T extends object>(record: StoredValue<T>, fields: Partial<T>): Promise<boolean> {
  const before = record.read()
  const isSaved = await record.change((current) => ({ ...current, ...fields }))
  if (!isSaved) void record.change((current) => revertChange({ current, before, after: { ...before, ...fields } }))
  return isSaved
}

/** Returns `current` without a change that could not be saved. Fields that have changed again since then stay. */
export function revertChange<T extends object>({ current, before, after }: { current: T; before: T; after: T }): T {
  const names = Object.keys({ ...before, ...after }) as (keyof T)[]
  const unsavedNames = names.filter((name) => before[name] !== after[name] && current[name] === after[name])
  return { ...current, ...Object.fromEntries(unsavedNames.map((name) => [name, before[name]])) }
}

/**
 * Adds a record to its list, or replaces the one with the same id. If saving fails, undoes only this, as a retry may
 * bring a new id.
 */
export async function saveRecord<T extends { id: string }>(
  list: StoredValue<T[]>,
  record: T,
  place: 'first' | 'last' = 'first',
): Promise<boolean> {
  const isSame = ({ id }: T) => id === record.id
  const earlier = list.read().find(isSame)
  const replaceBy = (items: T[], next: T) => items.map((item) => (isSame(item) ? next : item))
  const add = (items: T[]) => (place === 'first' ? [record, ...items] : [...items, record])
  const isSaved = await list.change((items) => (items.some(isSame) ? replaceBy(items, record) : add(items)))
  if (!isSaved)
    void list.change((items) => (earlier ? replaceBy(items, earlier) : items.filter((item) => !isSame(item))))
  return isSaved
}

/** The schema of a date key (YYYY-MM-DD). Dates that don't exist are invalid. */
export const DateKey = pipe(
  string(),
  check((text) => parseDateKey(text) !== undefined),
)

/**
 * The schema of a list inside the record stored under `key`: drops invalid items, and sets the old text aside. The
 * stored value can't do that, as the record is valid without them.
 */
export const listOfRecords = <T>(key: string, record: GenericSchema<unknown, T>) =>
  optional(
    pipe(
      unknown(),
      transform((value) => {
        const { value: items, complete } = checkRecords(record, value)
        if (!complete) setAside(key, readText(key) ?? '')
        return items
      }),
    ),
    [],
  )

/** Wraps a list inside a stored record as a stored value, for `saveRecord` and others. */
export function listWithin<Name extends string, Item, T extends Record<Name, Item[]>>(
  record: StoredValue<T>,
  name: Name,
): StoredValue<T[Name]> {
  const change = (apply: (items: T[Name]) => T[Name]) =>
    record.change((current) => ({ ...current, [name]: apply(current[name]) }))
  return { ...record, read: () => record.read()[name], write: (items) => change(() => items), change }
}

/** `complete` is `false` if any of the value was invalid, and so was dropped or replaced. */
type Checked<T> = { value: T; complete: boolean }

/** Validates the records of a list one by one, and drops invalid ones. */
function checkRecords<T>(record: GenericSchema<unknown, T>, list: unknown): Checked<T[]> {
  if (!Array.isArray(list)) return { value: [], complete: false }
  const results = list.map((item) => safeParse(record, item))
  const records = results.flatMap((result) => (result.success ? [result.output] : []))
  return { value: records, complete: records.length === list.length }
}

function createStoredValue<T>(
  place: TextPlace,
  createDefault: () => T,
  check: (value: unknown) => Checked<T>,
  toText: (value: T) => string = JSON.stringify,
): StoredValue<T> {
  let cached: { text: string | undefined; value: T } | undefined

  const read = () => {
    const text = place.read()
    if (cached && cached.text === text) return cached.value
    cached = { text, value: parse(text) }
    return cached.value
  }
  const parse = (text: string | undefined) => {
    if (!text) return createDefault()
    const checked = check(parseJson(text))
    if (!checked.complete) place.setAside(text)
    return checked.value
  }
  const write = (value: T, change?: (stored: string | undefined) => string) => {
    // Sets an invalid text aside, which `place.write` overwrites.
    read()
    const text = toText(value)
    cached = { text, value }
    return place.write(text, change)
  }
  return {
    key: place.key,
    read,
    write: (value) => write(value),
    change: (apply) => write(apply(read()), (text) => toText(apply(parse(text)))),
    subscribe: place.subscribe,
  }
}

/** JSON may also spell the name with escapes, such as `\u005f`. */
const MAY_NAME_PROTOTYPE = /__proto__|\\u/

/** Parses untrusted JSON. Drops `__proto__` keys, which could replace an object's prototype when copied. */
export const parseJsonOrThrow = (text: string): unknown =>
  MAY_NAME_PROTOTYPE.test(text)
    ? JSON.parse(text, (name, value) => (name === '__proto__' ? undefined : value))
    : JSON.parse(text)

/** Parses JSON; returns `undefined` if it is invalid. */
export function parseJson(text: string | undefined): unknown {
  try {
    return text === undefined ? undefined : parseJsonOrThrow(text)
  } catch {
    return undefined
  }
}

/** Whether a parsed JSON value is an object, not an array or `null`. */
export const isRecord = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null && !Array.isArray(value)

/** The key under which an invalid text is set aside. */
export const getAsideKey = (key: string, text: string) => `set_aside:${key}:${fnv1a32(text).toString(36)}`
export const isAsideKeyOf = (key: string, name: string) => name.startsWith(`set_aside:${key}:`)

/** Saves an invalid text under another key, unless it is already there. */
export function setAside(key: string, text: string) {
  const aside = getAsideKey(key, text)
  if (readText(aside) === undefined) void writeText(aside, text)
}
