import { expect, test, vi } from 'vitest'
import { aiService } from '../ai/aiService'
import { generateFinanceAnalysis } from './finance'

const ask = vi.spyOn(aiService, 'generateContent').mockResolvedValue('稳健')
const month = { income: 10000, annualIncome: 10000, cutoffLine: 3000 }
/** Every case also contains this rent. */
const RENT = 2000
const spend = (category: string, ...amounts: number[]) => amounts.map((amount) => ({ category, amount }))

test.each([
  [
    month,
    spend('餐饮', 2500, 1500),
    ['月度财务快照', '4000', '+1000', '40%', '保持良好状态', '1. 餐饮: 4000元 (67%)\n2. 房租: 2000元 (33%)'],
  ],
  [{ ...month, annualIncome: 30000 }, [], ['年度财务快照', '28000', '+25000']],
  [month, spend('旅行', 4600), ['+400', '接近警戒线']],
  [month, spend('旅行', 5500), ['-500', '跌破安全线', '1. 旅行: 5500元 (73%)']],
  [month, spend('零食', 0.1, 0.2), ['2000.3', '+4999.7', '2. 零食: 0.3元 (0%)']],
  [{ income: 0, annualIncome: 0, cutoffLine: 0 }, [], ['-2000', '0%']],
])('the prompt contains the correct figures for %j and %j', async (means, transactions, parts) => {
  await generateFinanceAnalysis({ ...means, transactions: [...spend('房租', RENT), ...transactions] })
  for (const part of parts) expect(ask.mock.lastCall![0]).toContain(part)
})

test('rejects an empty answer, so that no general praise is shown to a user in debt', async () => {
  ask.mockResolvedValueOnce(' ')
  await expect(generateFinanceAnalysis({ ...month, transactions: [] })).rejects.toThrow()
})
