import { expect, test } from 'vitest'
import { getSolarTerms } from '@/utils/calendar/solarTerms'
import { buildFestivalGuide } from './festivalGuide'
import { FESTIVAL_GUIDES } from './festivalGuides'
import { SOLAR_TERM_GUIDES } from './solarTermGuides'

const festival = (name: string) => buildFestivalGuide({ name, isFestival: true, isSolarTerm: false })
const term = (name: string) => buildFestivalGuide({ name, isFestival: false, isSolarTerm: true })
const titles = ({ sections }: ReturnType<typeof festival>) => sections.map(({ title }) => title).join(' ')

test('13 festivals and all solar terms have a guide', () => {
  expect(Object.keys(FESTIVAL_GUIDES)).toHaveLength(13)
  const terms = getSolarTerms(2026).map(({ name }) => name)
  expect(Object.keys(SOLAR_TERM_GUIDES).sort()).toEqual(terms.sort())
})

test('every guide has a subtitle of two phrases, and two or three items in each section', () => {
  for (const [name, row] of Object.entries({ ...FESTIVAL_GUIDES, ...SOLAR_TERM_GUIDES })) {
    expect(row.subtitle, name).toMatch(/^.{4} · .{4}$/)
    for (const { items } of row.sections) expect([2, 3], name).toContain(items.length)
  }
})

test('a guide begins with its origin and customs, if it has them', () => {
  expect(titles(festival('春节'))).toBe('节日渊源 传统习俗 过节习惯 养生提示')
  expect(festival('春节').customs).toHaveLength(9)
  expect(titles(term('清明'))).toBe('节日渊源 传统习俗 生活习惯 养生提示')
  expect(titles(festival('除夕'))).toBe('习俗与主题 过节习惯 养生提示')
})

test('a festival without a guide gets general texts and advice', () => {
  // 除夕 has a guide, but no advice of its own.
  expect(festival('圣诞节')).toMatchObject({ subtitle: '一时一节 · 各有其义', yi: festival('除夕').yi })
})

test('the solar terms of a season share their advice', () => {
  expect(term('小寒').yi).toEqual(term('冬至').yi)
  expect(term('小寒').yi).not.toEqual(term('立春').yi)
})
