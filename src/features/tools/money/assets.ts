import { fallback, type InferOutput, object, string } from 'valibot'
import { saveRecord } from '@/platform/storedValue'
import { sumAmounts, sumByCategory } from '@/services/prompts/finance'
import { getDateKey } from '@/utils/days'
import { createId } from '@/utils/ids'
import { Amount, Given, listWithSamples } from './listWithSamples'

const AssetEntrySchema = object({
  id: fallback(Given, () => createId()),
  name: fallback(Given, '未命名'),
  /** In yuan; a debt is negative. */
  amount: Amount,
  type: fallback(Given, 'other'),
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
  const size = Math.abs(amount)
  return saveRecord(assets, { id: createId(), name, amount: type === 'debt' ? -size : size, type, date: getDateKey() })
}

export function summarizeAssets(entries: readonly AssetEntry[]) {
  const owned = entries.filter(({ amount }) => amount > 0)
  const owed = entries.filter(({ amount }) => amount < 0)
  return {
    netWorth: sumAmounts(entries),
    total: sumAmounts(owned),
    debts: Math.abs(sumAmounts(owed)),
    distribution: sumByCategory(owned.map(({ amount, type }) => ({ amount, category: type }))),
  }
}
