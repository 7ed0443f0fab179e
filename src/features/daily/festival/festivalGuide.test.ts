import { expect, test } from 'vitest'
import { getSolarTerms } from '@/utils/calendar/solarTerms'
import { buildFestivalGuide } from './festivalGuide'
import { FESTIVAL_GUIDES } from './festivalGuides'
import { SOLAR_TERM_GUIDES } from './solarTermGuides'

const festival = (name: string) => buildFestivalGuide({ name, isFestival: true, isSolarTerm: false })
const term = (name: string) => buildFestivalGuide({ name, isFestival: false, isSolarTerm: true })
const titles = ({ sections }: ReturnType<typeof festival>) => sections.map(({ title }) => title).join(' ')

test('every solar term has a guide, and all guides have the same format', () => {
  expect(Object.keys(FESTIVAL_GUIDES)).toHaveLength(13)
  expect(Object.keys(SOLAR_TERM_GUIDES).sort()).toEqual(
    getSolarTerms(2026)
      .map(({ name }) => name)
      .sort(),
  )
  for (const [name, row] of Object.entries({ ...FESTIVAL_GUIDES, ...SOLAR_TERM_GUIDES })) {
    expect(row.subtitle, name).toMatch(/^.{4} · .{4}$/)
    for (const { items } of row.sections) expect([2, 3], name).toContain(items.length)
  }
})

test('a guide begins with origin and customs; an unknown festival gets general texts', () => {
  expect(titles(festival('春节'))).toBe('节日渊源 传统习俗 过节习惯 养生提示')
  expect(festival('春节').customs).toHaveLength(9)
  expect(titles(festival('除夕'))).toBe('习俗与主题 过节习惯 养生提示')
  expect(titles(term('清明'))).toBe('节日渊源 传统习俗 生活习惯 养生提示')
  expect(festival('圣诞节')).toMatchObject({ subtitle: '一时一节 · 各有其义', yi: festival('除夕').yi })
  expect(term('小寒').yi).toEqual(term('冬至').yi)
})
