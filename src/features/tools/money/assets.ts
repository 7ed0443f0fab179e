import { fallback, type InferOutput, object, string } from 'valibot'
import { saveRecord } from '@/platform/storedValue'
import { sumAmounts, sumByCategory } from '@/services/money'
import { NonEmptyText } from '@/services/prompts/answerFields'
import { getDateKey } from '@/utils/days'
import { createId } from '@/utils/ids'
import { Amount } from './amounts'
import { listWithSamples } from './listWithSamples'

const AssetEntrySchema = object({
  id: fallback(NonEmptyText, () => createId()),
  name: fallback(NonEmptyText, '未命名'),
  /** In yuan; a debt is negative. */
  amount: Amount,
  type: fallback(NonEmptyText, 'other'),
  /** Only displayed, so an asset with an invalid date is kept. */
  date: fallback(string(), ''),
})
export type AssetEntry = InferOutput<typeof AssetEntrySchema>

const SAMPLE_ASSETS: readonly AssetEntry[] = [
  { id: '1', name: '招商银行储蓄卡', amount: 25_000, type: 'cash', date: '2026-01-28' },
  { id: '2', name: '股票账户', amount: 58_000, type: 'investment', date: '2026-01-28' },
  { id: '3', name: '房产估值', amount: 1_200_000, type: 'property', date: '2026-01-28' },
  { id: '4', name: '房贷', amount: -800_000, type: 'debt', date: '2026-01-28' },
]

/** The newest entry first. */
export const assets = listWithSamples('assetManager_assets_v1', AssetEntrySchema, SAMPLE_ASSETS)

export function addAsset({ name, amount, type }: Pick<AssetEntry, 'name' | 'amount' | 'type'>): Promise<boolean> {
  // The user can type a debt with or without a minus sign.
  const signedAmount = type === 'debt' ? -Math.abs(amount) : Math.abs(amount)
  return saveRecord(assets, { id: createId(), name, amount: signedAmount, type, date: getDateKey() })
}

export function summarizeAssets(entries: readonly AssetEntry[]) {
  const holdings = entries.filter(({ amount }) => amount > 0)
  const debts = entries.filter(({ amount }) => amount < 0)
  return {
    netWorth: sumAmounts(entries),
    total: sumAmounts(holdings),
    debts: Math.abs(sumAmounts(debts)),
    distribution: sumByCategory(holdings.map(({ amount, type }) => ({ amount, category: type }))),
  }
}
