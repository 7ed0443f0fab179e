import { beforeEach, expect, test } from 'vitest'
import { resetStoreForTests, writeText } from '@/platform/keyValueStore'
import {
  applyGraiTemplate,
  averageReflectScores,
  editReview,
  getWeekDateKeys,
  getWeekEntries,
  readReview,
  reflectEntries,
  saveReview,
  unsavedReviews,
} from './reflections'

beforeEach(resetStoreForTests)

const DAY = '2025-03-01'

test('a review is unsaved only while it differs from what is stored', async () => {
  editReview(DAY, { wins: '早起', aiSummary: '很好' })
  editReview(DAY, { wins: '', aiSummary: undefined })
  expect(unsavedReviews.read()).toEqual({})

  editReview(DAY, { wins: '早起', aiSummary: '很好' })
  await saveReview(DAY)
  expect(unsavedReviews.read()).toEqual({})

  editReview(DAY, { aiSummary: undefined })
  expect(Object.keys(unsavedReviews.read())).toEqual([DAY])
})

test('saving a review again replaces its record, and removes a cleared AI summary', async () => {
  editReview(DAY, { wins: '早起', aiSummary: '很好' })
  await saveReview(DAY)
  const { id } = reflectEntries.read()[0]!
  editReview(DAY, { aiSummary: undefined })
  await saveReview(DAY)
  expect(reflectEntries.read()).toMatchObject([{ id, wins: '早起' }])
  expect(readReview(DAY).aiSummary).toBeUndefined()
})

test('text typed while a review is being saved stays unsaved', async () => {
  editReview(DAY, { wins: '早起' })
  const saved = saveReview(DAY)
  editReview(DAY, { wins: '早起，跑步' })
  await saved
  expect(reflectEntries.read()[0]?.wins).toBe('早起')
  expect(readReview(DAY).wins).toBe('早起，跑步')
})

test('replaces invalid fields of stored reviews with defaults, and drops impossible dates', () => {
  const scores = { learning: 4.6, health: 0, career: '2' }
  const list = [
    { dateKey: DAY, mood: 'happy', wins: ' 空格 ', reasonTags: ['', 1, '拖延'], dimensionScores: scores },
    { dateKey: '2025-02-30', wins: '没有这一天' },
  ]
  void writeText(reflectEntries.key, JSON.stringify(list))
  expect(reflectEntries.read()).toMatchObject([
    {
      mood: 'neutral',
      wins: ' 空格 ',
      biasTags: [],
      reasonTags: ['拖延'],
      dimensionScores: { learning: 5, health: 1, career: 2, social: 3 },
    },
  ])
})

test('the seven days that end with a date begin six days before it, also in a leap year', () => {
  expect(getWeekDateKeys('2025-03-01')[0]).toBe('2025-02-23')
  expect(getWeekDateKeys('2024-03-01')[0]).toBe('2024-02-24')
})

test('averages the scores of the last seven days, rounded; without reviews, the average is 1', async () => {
  const rate = async (dateKey: string, learning: number) => {
    editReview(dateKey, { dimensionScores: { ...readReview(dateKey).dimensionScores, learning } })
    await saveReview(dateKey)
  }
  const sevenDaysBefore = '2025-02-22'
  const sixDaysBefore = '2025-02-23'
  await rate(sevenDaysBefore, 5)
  await rate(sixDaysBefore, 2)
  await rate(DAY, 3)
  // The average of 2 and 3 is rounded up.
  expect(averageReflectScores(getWeekEntries(reflectEntries.read(), DAY))[0]).toEqual({ label: '学习', value: 3 })
  expect(averageReflectScores([])[0]?.value).toBe(1)
})

test('the template adds missing headings, keeps existing text, and changes nothing the second time', () => {
  const empty = { wins: '', gap: '', next: '' }
  expect(applyGraiTemplate(empty).gap).toBe('【R】实际做到了：\n\n【A】没做到的原因：\n')
  const texts = applyGraiTemplate({ ...empty, wins: '跑步', gap: '【R】没有' })
  expect(texts).toEqual({ wins: '【G】今天原本打算做：\n跑步', gap: '【R】没有', next: '【I】今天学到的规律：\n' })
  expect(applyGraiTemplate(texts)).toEqual(texts)
})
