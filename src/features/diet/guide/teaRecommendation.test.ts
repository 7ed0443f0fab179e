import { expect, test } from 'vitest'
import type { Season } from '@/utils/calendar/solarTerms'
import { TEA_GUIDE_CATALOG } from './teaGuide'
import {
  completeAdvice,
  getLocalRecommendation,
  listCandidates,
  readTeaRecommendation,
  saveTeaRecommendation,
} from './teaRecommendation'

const ADULT_LIMIT_MG = 400
const CHILD_LIMIT_MG = 100
const TEAS = '绿茶 乌龙茶 红茶 普洱茶 花草茶'

test.each<[Season, string, number, string]>([
  ['夏', '', ADULT_LIMIT_MG, TEAS],
  ['夏', 'yangxu', ADULT_LIMIT_MG, '绿茶 乌龙茶 红茶 普洱茶'],
  ['冬', 'yinxu', ADULT_LIMIT_MG, '红茶 普洱茶 拿铁'],
  ['春', '', ADULT_LIMIT_MG, TEA_GUIDE_CATALOG.map(({ name }) => name).join(' ')],
  ['秋', 'tanshi', CHILD_LIMIT_MG, TEAS],
  ['秋', '', CHILD_LIMIT_MG, TEAS],
])('in %s, with constitution "%s" and a limit of %i mg, the candidates are %s', (season, bodyType, limit, names) => {
  expect(listCandidates(season, bodyType, limit).map(({ name }) => name)).toEqual(names.split(' '))
})

test.each([
  ['阳虚质', 'yangxu', '红茶', '阳虚质适合饮用此款茶饮'],
  ['阳虚质', '阳虚质', '红茶', '阳虚质适合饮用此款茶饮'],
  ['气郁质', 'qiyu', '绿茶', ''],
  ['未设置', '', '绿茶', ''],
])('for %s, stored as "%s", the local recommendation is %s; it names only a constitution that it suits', (...row) => {
  const [constitution, bodyType, name, fit] = row
  const local = getLocalRecommendation({ seasonName: '冬季', bodyType, generatedAt: 0 }, constitution)
  expect(local).toMatchObject({ drink: { name }, bodyTypeMatch: fit })
})

test('fills in missing fields of an AI answer with texts that fit the drink', () => {
  const latte = TEA_GUIDE_CATALOG.find(({ name }) => name === '拿铁')!
  const occasion = { seasonName: '冬季', bodyType: 'yangxu', generatedAt: 0 }
  expect(completeAdvice(latte, { reason: '暖身' }, occasion)).toMatchObject({
    reason: '暖身',
    brewingGuide: '',
    bodyTypeMatch: '',
    healthTips: ['适量饮用', '注意温度', '享受咖啡香'],
  })
})

test('ignores a cached drink that is no longer in the catalogue, as its texts fit no other', () => {
  const generatedAt = new Date(2026, 11, 23, 9).getTime()
  const recommendation = getLocalRecommendation({ seasonName: '冬季', bodyType: 'yangxu', generatedAt }, '阳虚质')
  const read = () => readTeaRecommendation('2026-12-23', { bodyType: 'yangxu', caffeineLimitMg: ADULT_LIMIT_MG })
  saveTeaRecommendation(recommendation)
  expect(read()).toEqual(recommendation)
  saveTeaRecommendation({ ...recommendation, drink: { ...recommendation.drink, id: 'chai' } })
  expect(read()).toBeUndefined()
})
