import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { resetStoreForTests, writeText } from '@/platform/keyValueStore'
import { parseConceptDetail } from '@/services/prompts/conceptDetail'
import {
  CONCEPT_DETAIL_CACHE_KEY,
  CONCEPT_DETAIL_CACHE_LIMIT,
  type ConceptExplanation,
  cacheConceptDetail,
  loadConceptDetailCache,
  readConceptDetail,
} from './conceptDetails'
import { findConcepts, PSYCHOLOGY_CONCEPT_CATEGORIES, PSYCHOLOGY_CONCEPTS } from './concepts'

beforeEach(resetStoreForTests)
afterEach(() => void vi.useRealTimers())

test('each concept has an id of its own, and belongs to one of the categories', () => {
  const [all, ...categories] = PSYCHOLOGY_CONCEPT_CATEGORIES.map((category) =>
    findConcepts('', category.id).map(({ id }) => id),
  )
  expect(new Set(all).size).toBe(PSYCHOLOGY_CONCEPTS.length)
  expect(categories.flat().toSorted()).toEqual(all!.toSorted())
  expect(categories).not.toContainEqual([])
})

// So that all rows of the list have about the same height.
test('each concept has a short subtitle, a description of about two lines, and three tags', () => {
  for (const { title, subtitle, description, tags } of PSYCHOLOGY_CONCEPTS) {
    expect(subtitle, title).toMatch(/^.{3,5}$/)
    expect(description, title).toMatch(/^.{22,34}。$/)
    expect(tags, title).toHaveLength(3)
  }
})

test('findConcepts searches all texts of the concepts in a category', () => {
  const find = (...input: Parameters<typeof findConcepts>) => findConcepts(...input).map(({ id }) => id)
  expect(find(' 责任分散 ', 'all')).toEqual(['bystander_effect', 'social_loafing'])
  expect(find('期待', 'cognitive')).toEqual(['placebo_effect'])
  // Only the id of a concept contains this, and users don't see ids.
  expect(find('maslow', 'all')).toEqual([])
})

const texts = { summary: '甲', mechanism: '乙', example: '丙' }

test('parseConceptDetail finds the JSON in an answer, and corrects invalid fields', () => {
  const detail = { ...texts, actionTips: ['一', 2, ' ', '二', '三', '四', '五'], tags: 'none', riskLevel: '中等' }
  expect(parseConceptDetail(`好的：\n\`\`\`json\n${JSON.stringify(detail)}\n\`\`\``)).toEqual({
    ...texts,
    actionTips: ['一', '二', '三', '四'],
    misunderstanding: '常见误解是把该概念绝对化，忽略情境和个体差异。',
    tags: ['心理学', '自我觉察'],
    keywords: ['行为', '认知'],
    riskLevel: '中',
  })
  expect(parseConceptDetail(JSON.stringify({ ...texts, example: ' ' }))).toBeNull()
})

const concept = { id: 'a', title: '甲', subtitle: '别名', description: '简述', tags: ['词'] }
const explain = (summary: string): ConceptExplanation => ({
  ...parseConceptDetail(JSON.stringify({ ...texts, summary }))!,
  source: 'ai',
})

test('caches one AI explanation for each concept, until its texts change', () => {
  cacheConceptDetail(concept, explain('旧'))
  cacheConceptDetail(concept, explain('新'))
  cacheConceptDetail(concept, { ...explain('本地'), source: 'fallback' })
  expect(loadConceptDetailCache()).toHaveLength(1)
  expect(readConceptDetail(concept)).toMatchObject({ summary: '新', source: 'cache' })
  expect(readConceptDetail({ ...concept, description: '改过' })).toBeUndefined()
})

test('drops invalid entries of the cache', () => {
  void writeText(CONCEPT_DETAIL_CACHE_KEY, '[{"conceptId":"a"},7]')
  expect(loadConceptDetailCache()).toEqual([])
})

test('a full cache drops its oldest explanation', () => {
  vi.useFakeTimers({ toFake: ['Date'] })
  cacheConceptDetail(concept, explain('旧'))
  for (let other = 0; other < CONCEPT_DETAIL_CACHE_LIMIT; other++) {
    vi.advanceTimersByTime(1)
    cacheConceptDetail({ ...concept, id: `b${other}` }, explain('别的'))
  }
  expect(loadConceptDetailCache()).toHaveLength(CONCEPT_DETAIL_CACHE_LIMIT)
  expect(readConceptDetail(concept)).toBeUndefined()
})
