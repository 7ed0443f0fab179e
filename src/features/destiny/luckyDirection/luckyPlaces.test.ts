import { expect, test } from 'vitest'
import type { LuckyDirectionReading } from '@/services/prompts/luckyDirection'
import { fillLuckyPlaces } from './luckyPlaces'

const DAY = { year: 2026, month: 3, day: 19 }
const WITHOUT_PLACES: LuckyDirectionReading = {
  direction: '正东',
  reason: '',
  city: '',
  elements: [],
  quote: '',
  luckyPlaces: undefined,
}

test('adds the places of the direction, each day with a different one first', () => {
  expect(fillLuckyPlaces(WITHOUT_PLACES, DAY)).toMatchObject({
    bestPlace: '安静角落',
    luckyPlaces: ['安静角落', '图书馆', '书店', '公园'],
  })
  expect(fillLuckyPlaces(WITHOUT_PLACES, { ...DAY, day: 20 }).bestPlace).toBe('图书馆')
})

test('adds other places if the direction is unknown', () => {
  expect(fillLuckyPlaces({ ...WITHOUT_PLACES, direction: '中央' }, DAY).bestPlace).toBe('家中书桌')
})

test('keeps the places that the AI has named', () => {
  const reading = { ...WITHOUT_PLACES, luckyPlaces: ['公园'] }
  expect(fillLuckyPlaces(reading, DAY)).toBe(reading)
})
