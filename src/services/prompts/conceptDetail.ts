import { fallback, type InferOutput, nonEmpty, object, picklist, pipe } from 'valibot'
import { listOf, NonEmptyText, Text } from './answerFields'
import { askForJson, parseJsonAs } from './answers'
import { buildTimeContextHeader } from './timeContext'

const MAX_TIPS = 4
const MAX_TAGS = 8
const MAX_KEYWORDS = 6

const nonEmptyTexts = (limit: number) => pipe(listOf(NonEmptyText, limit), nonEmpty())

/** The first three texts are required; other fields that are missing or invalid get a default. */
export const ConceptDetailSchema = object({
  summary: NonEmptyText,
  mechanism: NonEmptyText,
  example: NonEmptyText,
  misunderstanding: fallback(NonEmptyText, '常见误解是把该概念绝对化，忽略情境和个体差异。'),
  actionTips: fallback(nonEmptyTexts(MAX_TIPS), () => ['先识别触发场景，再选择一个最小可执行动作。']),
  tags: fallback(nonEmptyTexts(MAX_TAGS), () => ['心理学', '自我觉察']),
  keywords: fallback(nonEmptyTexts(MAX_KEYWORDS), () => ['行为', '认知']),
  riskLevel: fallback(pipe(Text, picklist(['低', '中', '高'])), '中'),
})
export type ConceptDetail = InferOutput<typeof ConceptDetailSchema>

export const parseConceptDetail = parseJsonAs(ConceptDetailSchema)

/** The application's own texts on a concept. */
export type ConceptTexts = { title: string; subtitle: string; description: string; tags: readonly string[] }

/** Explains a psychological concept; rejects if there is no valid answer. */
export async function generateConceptDetail(concept: ConceptTexts): Promise<ConceptDetail> {
  const answer = await askForJson({ prompt: buildConceptPrompt(concept), label: 'AI Concept Error:' })
  const detail = parseConceptDetail(answer)
  if (!detail) throw new Error('The answer is invalid')
  return detail
}

const buildConceptPrompt = ({ title, subtitle, description, tags }: ConceptTexts) =>
  `你是一位专业中文心理学顾问。请解析一个心理学概念，输出简洁、准确、可执行的信息。

${buildTimeContextHeader()}

概念信息：
- 名称：${title}
- 别名/提示：${subtitle}
- 简述：${description}
- 关键词：${tags.join('、')}

任务：
1) 给出概念核心解释（summary）
2) 解释形成机制（mechanism）
3) 给一个贴近日常的例子（example）
4) 给3-4条可执行建议（actionTips）
5) 给一个常见误解提醒（misunderstanding）
6) 给4-8个标签（tags）用于检索
7) 给3-6个关键词（keywords）
8) 给风险等级（riskLevel，仅可为 低/中/高）

输出要求：
- 只输出严格 JSON，不要 Markdown，不要额外文本。
- JSON 结构：{"summary":"...","mechanism":"...","example":"...","actionTips":["..."],"misunderstanding":"...","tags":["..."],"keywords":["..."],"riskLevel":"低|中|高"}`
