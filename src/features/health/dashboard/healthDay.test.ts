import { expect, test } from 'vitest'
import { buildSeasonalRegimenWords, getBlockGap, getPreventionBand, previewActions, readHealthDay } from './healthDay'

test('a day has its season, its last solar term and two words for the body', () => {
  const { season, solarTerm, fullText } = readHealthDay(new Date(2026, 9, 25, 0, 1))
  expect([season, fullText]).toEqual(['秋', '霜降·九月十六'])
  expect(buildSeasonalRegimenWords(season, solarTerm, '阴虚质')).toEqual(['滋阴', '霜染红叶'])
  for (const unknown of [undefined, '__proto__'])
    expect(buildSeasonalRegimenWords(season, solarTerm, unknown)).toEqual(['润燥', '霜染红叶'])
})

test('each age has what it should prevent', () => {
  const bands = [29, 30, 49, 50, Number.NaN].map((age) => getPreventionBand(age).label)
  expect(bands).toEqual(['青年预防', '中坚管控', '中坚管控', '长青管理', '长青管理'])
})

test("the person's own actions come first, else those of their age", () => {
  const task = { id: 'a', title: '控糖', subtitle: '', detail: '', metric: '', category: 'diet' } as const
  const plan = { id: 'custom_1', source: 'custom', createdAt: '', summary: '', tasks: [task] } as const
  const planned = previewActions({ ...plan, tasks: Array(7).fill(task) }, 35)
  expect([planned.shown.length, planned.shown[0]?.desc, planned.more]).toEqual([3, '点击查看任务详情', 4])
  expect(previewActions({ ...plan, tasks: [] }, 35)).toEqual(previewActions(null, 35))
  expect(previewActions(null, 35)).toMatchObject({ shown: [{ id: '35_brain_1' }, {}, {}], more: 2 })
})

test('the page is wider with age and on a good day', () => {
  const days = [
    { age: 50, fortuneScore: 85 },
    { age: 20, fortuneScore: 50 },
    { age: 45, fortuneScore: 80 },
  ]
  expect(days.map(getBlockGap)).toEqual([32, 18, 24])
})
