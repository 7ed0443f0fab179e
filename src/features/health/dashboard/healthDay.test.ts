import { expect, test } from 'vitest'
import { buildSeasonalRegimenWords, getPreventionBand, getSectionGap, previewActions, readHealthDay } from './healthDay'

test('describes a day by season, solar term and lunar date', () => {
  // In UTC, it is still the day before.
  const justAfterMidnight = new Date(2026, 9, 25, 0, 1)
  expect(readHealthDay(justAfterMidnight)).toEqual({ season: '秋', solarTerm: '霜降', fullText: '霜降·九月十六' })
})

test.each([
  ['阴虚质', ['滋阴', '霜染红叶']],
  [undefined, ['润燥', '霜染红叶']],
  ['__proto__', ['润燥', '霜染红叶']],
])('picks the health advice for the constitution %s: %j', (bodyType, words) => {
  expect(buildSeasonalRegimenWords('秋', '霜降', bodyType)).toEqual(words)
})

test('picks the prevention advice by age; an unknown age counts as old', () => {
  const bands = [29, 30, 49, 50, Number.NaN].map((age) => getPreventionBand(age).label)
  expect(bands).toEqual(['青年预防', '中坚管控', '中坚管控', '长青管理', '长青管理'])
})

test("previews the tasks of the user's plan, or those for their age if it has none", () => {
  const task = { id: 'a', title: '控糖', subtitle: '', detail: '', metric: '', category: 'diet' } as const
  const plan = { id: 'custom_1', source: 'custom', createdAt: '', summary: '', tasks: [task] } as const
  const planned = previewActions({ ...plan, tasks: Array(7).fill(task) }, 35)
  expect([planned.shown.length, planned.shown[0]?.desc, planned.more]).toEqual([3, '点击查看任务详情', 4])
  expect(previewActions({ ...plan, tasks: [] }, 35)).toEqual(previewActions(null, 35))
  expect(previewActions(null, 35)).toMatchObject({ shown: [{ id: '35_brain_1' }, {}, {}], more: 2 })
})

test('the gap between sections grows with the age and the fortune score', () => {
  const days = [
    { age: 50, fortuneScore: 85 },
    { age: 20, fortuneScore: 50 },
    { age: 45, fortuneScore: 80 },
  ]
  expect(days.map(getSectionGap)).toEqual([32, 18, 24])
})
