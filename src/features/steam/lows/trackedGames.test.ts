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
})

test('shows a dash for a date that does not exist', () => {
  expect(toIsoOrNull('2024-02-30')).toBeNull()
  expect(formatDayOrDash('2024-02-30')).toBe('-')
  expect(formatDayOrDash('-')).toBe('-')
})

test('counts whole days, and never returns a negative number', () => {
  const [first, second] = ['2024-01-01T00:00:00.000Z', '2024-01-03T18:00:00.000Z']
  expect([daysBetween(first, second), daysBetween(second, first), daysBetween(first, null)]).toEqual([2, 0, 0])
})

test('the historical low is the price at the deepest discount', () => {
  const discounted = withHistory({ '-70%': '2025-05-01T00:00:00.000Z', '-30%': '2024-06-01T00:00:00.000Z' })
  expect(getDeepestDiscount(discounted)).toEqual({ percent: 70, date: '2025-05-01T00:00:00.000Z' })
  expect(formatAmount(getLowestPrice(discounted), 1)).toBe('89.7')
})

test('without a discount, the historical low is the original price since the release', () => {
  expect(getDeepestDiscount(game)).toEqual({ percent: 0, date: game.releaseDate })
  expect(getLowestPrice(game)).toBe(game.originalPrice)
})

test.each([
  ['-12.5%', 261.625],
  ['-150%', 0],
  ['-免费%', 299],
])('computes the price at the rate %s', (rate, price) => {
  expect(getPriceAt(game, rate)).toBe(price)
  expect(getLowestPrice(withHistory({ [rate]: game.releaseDate }))).toBe(price)
})

test.each([
  ['45', '-45%'],
  ['-45', '-45%'],
  [' 45% ', '-45%'],
  [' ', ''],
  ['3折', '-70%'],
  ['7.5 折', '-25%'],
  ['75折', '-25%'],
  ['0.5折', '-95%'],
  ['10折', '-0%'],
  ['打８折', '-20%'],
  ['3.32折', '-66.8%'],
])('normalises the discount rate %j to %j', (text, rate) => {
  expect(normalizeDiscountRate(text)).toBe(rate)
})

test('lists built-in and custom rates without duplicates, sorted by their digits', () => {
  expect(listRates(['-45%', '-12.5%', '-30%'])).toEqual(['-20%', '-30%', '-45%', '-50%', '-60%', '-70%', '-12.5%'])
})
