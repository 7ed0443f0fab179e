import { safeParse } from 'valibot'
import { pickFile, saveFile } from '@/platform/files'
import { readText, removeText, writeText } from '@/platform/keyValueStore'
import { areAllSaved, parseJson } from '@/platform/storedValue'
import { describeFailure } from '@/services/failures'
import { offerUndo } from '@/ui/deletion'
import { confirmDialog, toast } from '@/ui/notices'
import { alertIfNotSaved, DATA_UNCHANGED } from '@/ui/saving'
import { getDateKey } from '@/utils/days'
import { createId } from '@/utils/ids'
import { Amount } from './amounts'
import {
  annualIncome,
  cutoffLine,
  effectiveCutoffLine,
  type FinanceTransaction,
  FinanceTransactionSchema,
  monthlyIncome,
  transactions,
} from './finance'

export async function exportFinanceBackup() {
  const backup = {
    version: 1,
    transactions: transactions.read(),
    income: monthlyIncome.read() ?? 0,
    // The default, unless an import has set another one: users can't enter it.
    cutoffLine: effectiveCutoffLine.read(),
    annualIncome: annualIncome.read() ?? 0,
  }
  try {
    if (await saveFile(`finance_backup_${getDateKey()}.json`, JSON.stringify(backup, null, 2))) toast('已导出账单')
  } catch (error) {
    toast(describeFailure(error, '导出失败'), { tone: 'warning' })
  }
}

export async function importFinanceBackup() {
  const file = await pickFile('application/json,.json')
  if (!file) return
  const result = await restoreFinanceBackup(parseJson(await file.text().catch(() => '')), askToReplace)
  if (result.status === 'unusable') toast('这个文件里没有可用的账单，什么都没有改动', { tone: 'warning' })
  if (result.status === 'imported')
    offerUndo(result.count > 0 ? `已导入 ${result.count} 条` : '已导入金额设置，账单没有变动', result.undo)
}

const askToReplace = (imported: number, existing: number) =>
  confirmDialog({
    title: `用文件中的 ${imported} 条替换现有的 ${existing} 条？`,
    cancel: '保留现有',
    confirm: '替换',
    danger: true,
  })

/** Fields of the file, and where their amounts are stored. */
const STORED_AMOUNTS = [
  ['income', monthlyIncome],
  ['annualIncome', annualIncome],
  ['cutoffLine', cutoffLine],
] as const

type ImportResult =
  | { status: 'imported'; count: number; undo: () => void }
  /** The file has neither records nor amounts. */
  | { status: 'unusable' }
  /** The user keeps the existing records, or has been told that saving failed. */
  | { status: 'unchanged' }

export async function restoreFinanceBackup(
  file: unknown,
  mayReplace: (imported: number, existing: number) => Promise<boolean>,
): Promise<ImportResult> {
  // An invalid file becomes an object without these fields.
  const fields = Object(file) as Record<string, unknown>
  const imported = parseTransactions(fields.transactions)
  const amounts = STORED_AMOUNTS.flatMap(([name, stored]) => {
    const { success, output } = safeParse(Amount, fields[name])
    // An export has a 0 for an amount that the user never entered.
    return success && output !== 0 ? [{ stored, amount: output }] : []
  })
  if (imported.length === 0 && amounts.length === 0) return { status: 'unusable' }
  const existing = transactions.read().length
  const replacesRecords = imported.length > 0 && existing > 0
  const mayImport = !replacesRecords || (await mayReplace(imported.length, existing))
  if (!mayImport) return { status: 'unchanged' }
  const started = [
    ...(imported.length > 0 ? [startReplacingTransactions(imported)] : []),
    ...amounts.map(({ stored, amount }) => startReplacingAmount(stored, amount)),
  ]
  const undo = () => {
    for (const change of started) change.undo()
  }
  const saving = areAllSaved(started.map((change) => change.saving))
  if (await alertIfNotSaved(saving, DATA_UNCHANGED)) return { status: 'imported', count: imported.length, undo }
  undo()
  return { status: 'unchanged' }
}

function parseTransactions(list: unknown): FinanceTransaction[] {
  const ids = new Set<string>()
  return (Array.isArray(list) ? list : []).flatMap((item) => {
    const { success, output } = safeParse(FinanceTransactionSchema, item)
    if (!success) return []
    const id = ids.has(output.id) ? createId() : output.id
    ids.add(id)
    return [{ ...output, id }]
  })
}

/** A change that has been applied, and is being saved. */
type StartedChange = { saving: Promise<boolean>; undo: () => void }

/** `undo` keeps the records that were added since the import. */
function startReplacingTransactions(imported: FinanceTransaction[]): StartedChange {
  const hadBegun = transactions.hasBegun()
  const before = transactions.read()
  const ids = new Set(imported.map(({ id }) => id))
  const undo = () => {
    const addedSince = transactions.read().filter(({ id }) => !ids.has(id))
    if (hadBegun || addedSince.length > 0) void transactions.write([...addedSince, ...before])
    else void removeText(transactions.key)
  }
  return { saving: transactions.write(imported), undo }
}

function startReplacingAmount(stored: typeof monthlyIncome, amount: number): StartedChange {
  const before = readText(stored.key)
  const undo = () => {
    if (before === undefined) void removeText(stored.key)
    else void writeText(stored.key, before)
  }
  return { saving: stored.write(amount), undo }
}
