import { expect, test } from 'vitest'
import { resetStoreForTests, storedKeys, writeText } from '@/platform/keyValueStore'
import { getBiorhythmScores, getBiorhythmStatus } from '@/utils/calendar/biorhythm'
import { getBiorhythmChart } from './biorhythmChart'

test.each([
  ['2024-03-01', 0, [0, 0, 0]],
  ['2024-03-08', 7, [94, 100, 97]],
  ['2024-03-22', 21, [-52, -100, -76]],
  ['2024-02-29', -1, [-27, -22, -19]],
])('computes the scores on %s, %i days after birth', (today, _days, scores) => {
  const found = getBiorhythmScores('2024-03-01', new Date(`${today}T00:10:00`))
  // Adding 0 turns -0 into 0, as `toEqual` distinguishes them.
  expect(found.map(({ score }) => score + 0)).toEqual(scores)
})

test('rates a score of exactly 50 as 平稳, and one of exactly -50 as 低迷', () => {
  expect([51, 50, -49, -50].map((score) => getBiorhythmStatus(score, '体力').status)).toEqual([
    '旺盛',
    '平稳',
    '平稳',
    '低迷',
  ])
})

test('caches the chart for one local day, and recomputes an invalid one', () => {
  resetStoreForTests()
  const chart = getBiorhythmChart('1990-05-20', new Date(2024, 2, 1, 0, 5))
  expect(storedKeys()).toEqual(['solvane_biorhythm_chart_v1_1990-05-20_2024-03-01'])
  const daysEachWay = 15
  expect(chart[1]?.points).toHaveLength(daysEachWay + 1 + daysEachWay)
  void writeText('solvane_biorhythm_chart_v1_1990-05-20_2024-03-01', '[{}]')
  expect(getBiorhythmChart('1990-05-20', new Date(2024, 2, 1, 9))).toEqual(chart)

  getBiorhythmChart('1990-05-20', new Date(2024, 2, 2))
  expect(storedKeys()).toEqual(['solvane_biorhythm_chart_v1_1990-05-20_2024-03-02'])
})
