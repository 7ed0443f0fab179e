import { type InferOutput, minValue, number, object, pipe } from 'valibot'
import { readCached, writeCached } from '@/services/cachedValue'
import { listOrEmpty, NonEmptyText } from '@/services/prompts/answerFields'
import {
  type ConceptDetail,
  ConceptDetailSchema,
  type ConceptTexts,
  generateConceptDetail,
} from '@/services/prompts/conceptDetail'

export const CONCEPT_DETAIL_CACHE_KEY = 'solvane_psychology_concept_detail_v1'
export const CONCEPT_DETAIL_CACHE_LIMIT = 120

type Concept = ConceptTexts & { id: string }

export const CONCEPT_SOURCE_LABELS = { cache: '已缓存', ai: 'AI 生成', fallback: '本地兜底' } as const

export type ConceptExplanation = ConceptDetail & {
  source: keyof typeof CONCEPT_SOURCE_LABELS
  /** The error, if the AI request failed. */
  failure?: unknown
}

const ConceptCacheEntrySchema = object({
  conceptId: NonEmptyText,
  signature: NonEmptyText,
  cachedAt: pipe(number(), minValue(1)),
  value: ConceptDetailSchema,
})
type ConceptCacheEntry = InferOutput<typeof ConceptCacheEntrySchema>

/** A cached explanation is only valid while these texts are unchanged. */
export const getConceptSignature = ({ title, subtitle, description, tags }: ConceptTexts) =>
  [title, subtitle, description, ...tags].join('|')

export const loadConceptDetailCache = (): ConceptCacheEntry[] =>
  readCached(CONCEPT_DETAIL_CACHE_KEY, listOrEmpty(ConceptCacheEntrySchema)) ?? []

const saveConceptDetailCache = (entries: readonly ConceptCacheEntry[]) =>
  writeCached(CONCEPT_DETAIL_CACHE_KEY, entries.slice(-CONCEPT_DETAIL_CACHE_LIMIT))

export function readConceptDetail(concept: Concept): ConceptExplanation | undefined {
  const signature = getConceptSignature(concept)
  const cached = loadConceptDetailCache().find(
    (entry) => entry.conceptId === concept.id && entry.signature === signature,
  )
  return cached && { ...cached.value, source: 'cache' }
}

/** Caches an AI explanation, and replaces the previous one of the concept. Ignores fallbacks. */
export function cacheConceptDetail(concept: Concept, { source, failure: _, ...value }: ConceptExplanation) {
  if (source !== 'ai') return
  const entry = { conceptId: concept.id, signature: getConceptSignature(concept), cachedAt: Date.now(), value }
  const others = loadConceptDetailCache().filter(({ conceptId }) => conceptId !== concept.id)
  saveConceptDetailCache([...others, entry].toSorted((a, b) => a.cachedAt - b.cachedAt))
}

/** Requests an AI explanation. Never rejects: after a failure, resolves to the local one, with the error. */
export const getConceptDetail = (concept: Concept): Promise<ConceptExplanation> =>
  generateConceptDetail(concept).then(
    (detail) => ({ ...detail, source: 'ai' }),
    (failure: unknown) => ({ ...getLocalExplanation(concept), failure }),
  )

export const getLocalExplanation = (concept: ConceptTexts): ConceptExplanation => ({
  ...buildFallbackConceptDetail(concept),
  source: 'fallback',
})

/** Leaves `mechanism` and `example` empty, as only the AI can write them. */
export const buildFallbackConceptDetail = ({ title, subtitle, description, tags }: ConceptTexts): ConceptDetail => ({
  summary: `${title}强调：${description}`,
  mechanism: '',
  example: '',
  misunderstanding: '不要把它当成放之四海皆准的定律，应结合具体情境和个人差异。',
  actionTips: [
    '先记录一次你最近遇到的类似场景。',
    '用“事实/解释/情绪”三栏拆开复盘。',
    '下次遇到同类场景时，提前准备一个替代动作。',
  ],
  tags: [...tags.slice(0, 4), subtitle],
  keywords: tags.slice(0, 3),
  riskLevel: '中',
})
