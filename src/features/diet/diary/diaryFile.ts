import { pickFile, saveFile } from '@/platform/files'
import { parseJson, type StoredValue, saveValue } from '@/platform/storedValue'
import { describeFailure } from '@/services/failures'
import { offerUndo } from '@/ui/deletion'
import { toast } from '@/ui/notices'
import { getDateKey, parseDateKey } from '@/utils/days'

export type DiaryEntry = { id: string; updatedAt: string }

/** Describes how to export and import a diary. */
export type DiaryFile<Entry extends DiaryEntry> = {
  /** The file's `type` field, and the beginning of its name. */
  type: string
  entries: StoredValue<Entry[]>
  /** Validates an entry, and fills in missing fields; `null` if it is invalid. */
  readEntry: (value: unknown) => Entry | null
  /** The field that an entry must have besides `dateKey`. */
  required: string
}

export async function exportDiary<Entry extends DiaryEntry>({ type, entries }: DiaryFile<Entry>) {
  const content = { type, version: 1, exportedAt: new Date().toISOString(), entries: entries.read() }
  try {
    const name = `${type}_${getDateKey()}.json`
    const saved = await saveFile(name, JSON.stringify(content, null, 2), 'application/json;charset=utf-8')
    if (saved) toast('已导出记录')
  } catch (error) {
    toast(describeFailure(error, '导出失败'), { tone: 'warning' })
  }
}

/** Resolves to whether a file was imported. */
export async function importDiary<Entry extends DiaryEntry>(diary: DiaryFile<Entry>): Promise<boolean> {
  const file = await pickFile('application/json,.json')
  if (!file) return false
  const imported = await mergeDiary(diary, parseJson(await file.text().catch(() => undefined)))
  if (!imported) toast('导入失败，原有记录没有改变', { tone: 'warning' })
  else if (imported.count === 0) toast('已导入 0 条记录')
  else offerUndo(`已导入 ${imported.count} 条记录`, imported.undo)
  return imported !== undefined
}

/**
 * Adds new entries, and replaces those with an earlier `updatedAt`. If the file has no valid entry or saving fails,
 * resolves to `undefined`, and the diary stays as it was.
 */
export async function mergeDiary<Entry extends DiaryEntry>(
  diary: DiaryFile<Entry>,
  content: unknown,
): Promise<{ count: number; undo: () => void } | undefined> {
  const items = parseItems(diary, content)
  if (items.length === 0) return undefined

  const { entries } = diary
  const before = entries.read()
  const merged = new Map(before.map((entry) => [entry.id, { entry, updatedAt: entry.updatedAt }]))
  const importedIds = new Set<string>()
  for (const item of items) {
    const existing = merged.get(item.entry.id)
    if (existing && item.updatedAt.localeCompare(existing.updatedAt) <= 0) continue
    merged.set(item.entry.id, item)
    importedIds.add(item.entry.id)
  }
  if (importedIds.size > 0) {
    const mergedEntries = [...merged.values()].map(({ entry }) => entry)
    if (!(await saveValue(entries, mergedEntries))) return undefined
  }
  const undo = () =>
    void entries.change((current) => [
      ...before.filter(({ id }) => importedIds.has(id)),
      ...current.filter(({ id }) => !importedIds.has(id)),
    ])
  return { count: importedIds.size, undo }
}

/**
 * The valid entries of a file, which is a list or has one in `entries`. A missing `updatedAt` stays empty, so that the
 * entry replaces no saved one: `readEntry` would fill in the current time.
 */
function parseItems<Entry extends DiaryEntry>({ readEntry, required }: DiaryFile<Entry>, content: unknown) {
  // `Object` turns `null` and other values without fields into an object.
  const list = Array.isArray(content) ? content : (Object(content) as { entries?: unknown }).entries
  if (!Array.isArray(list)) return []
  return list.flatMap((item) => {
    const fields = Object(item) as Record<string, unknown>
    const hasDay = isFilledText(fields.dateKey) && parseDateKey(fields.dateKey) !== undefined
    const entry = hasDay && isFilledText(fields[required]) ? readEntry(withUsableId(fields)) : null
    return entry ? [{ entry, updatedAt: typeof fields.updatedAt === 'string' ? fields.updatedAt : '' }] : []
  })
}

const isFilledText = (value: unknown): value is string => typeof value === 'string' && value.trim() !== ''

/** Removes an invalid id: `readEntry` then creates a new one. */
const withUsableId = ({ id, ...fields }: Record<string, unknown>) =>
  isFilledText(id) ? { ...fields, id: id.trim() } : fields
