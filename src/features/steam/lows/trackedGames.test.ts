import { afterEach, expect, test, vi } from 'vitest'
import {
  daysBetween,
  formatAmount,
  formatDayOrDash,
  getDeepestDiscount,
  getLowestPrice,
  getPriceAt,
  listRates,
  normalizeDiscountRate,
  type TrackedGame,
  toIsoOrNull,
} from './trackedGames'

afterEach(() => vi.unstubAllEnvs())

const game: TrackedGame = {
  id: '1',
  publisherId: '1',
  name: '仁王3',
  version: '标准版',
  releaseDate: '2024-01-01T00:00:00.000Z',
  originalPrice: 299,
  entryDate: null,
  entryPrice: null,
  isInLibrary: false,
  isFamilyShared: false,
  isCharityBundle: false,
  bundleEntryDate: null,
  discountRate: null,
  firstDiscountDate: null,
}
const withHistory = (discountHistory: TrackedGame['discountHistory']): TrackedGame => ({ ...game, discountHistory })

test.each(['America/Los_Angeles', 'Asia/Shanghai'])('a date stays the same in the time zone %s', (zone) => {
  vi.stubEnv('TZ', zone)
  for (const written of ['2024-01-05', '2024/1/5', '2024年1月5日']) {
    expect(toIsoOrNull(written)).toBe('2024-01-05T00:00:00.000Z')
    expect(formatDayOrDash(toIsoOrNull(written))).toBe('2024-01-05')
  }
  expect(toIsoOrNull('2024-02-30')).toBeNull()
  expect(formatDayOrDash('-')).toBe('-')
})

test('counts whole days, and never returns a negative number', () => {
  const [first, second] = ['2024-01-01T00:00:00.000Z', '2024-01-03T18:00:00.000Z']
  expect([daysBetween(first, second), daysBetween(second, first), daysBetween(first, null)]).toEqual([2, 0, 0])
})

test('the historical low is the price at the deepest discount', () => {
  const low = withHistory({ '-70%': '2025-05-01T00:00:00.000Z', '-30%': '2024-06-01T00:00:00.000Z' })
  expect(getDeepestDiscount(low)).toEqual({ rate: 70, date: '2025-05-01T00:00:00.000Z' })
  expect(formatAmount(getLowestPrice(low), 1)).toBe('89.7')
  expect(getDeepestDiscount(game)).toEqual({ rate: 0, date: game.releaseDate })
  expect(getLowestPrice(game)).toBe(299)
})

test.each([
  ['-12.5%', 261.625],
  ['-150%', 0],
  ['-免费%', 299],
])('computes the price at the rate %s', (rate, price) => {
  expect(getPriceAt(game, rate)).toBe(price)
  expect(getLowestPrice(withHistory({ [rate]: game.releaseDate }))).toBe(price)
})

test('normalises discount rates and sorts them', () => {
  expect(['45', '-45', ' 45% ', ' '].map(normalizeDiscountRate)).toEqual(['-45%', '-45%', '-45%', ''])
  expect(['3折', '7.5 折', '75折', '0.5折', '10折', '打８折', '3.32折'].map(normalizeDiscountRate)).toEqual([
    '-70%',
    '-25%',
    '-25%',
    '-95%',
    '-0%',
    '-20%',
    '-66.8%',
  ])
  expect(listRates(['-45%', '-12.5%', '-30%'])).toEqual(['-20%', '-30%', '-45%', '-50%', '-60%', '-70%', '-12.5%'])
})
