import { array, number, object, string } from 'valibot'
import { HOUR_MS } from '@/utils/days'
import { aiService } from '../ai/aiService'
import { readCached, writeCached } from '../cachedValue'
import type { KnownPerson } from '../profile/samplePerson'
import { parseJsonList } from '../prompts/answers'
import { getConstitutionName } from '../wellness/constitutions'

export const AI_SEARCH_SUGGESTIONS_KEY = 'solvane_ai_search_suggestions_v1'
export const AI_SEARCH_SUGGESTIONS_TTL_MS = 4 * HOUR_MS

export const DEFAULT_SEARCH_SUGGESTIONS = [
  '今天适合做什么？给我 3 个可执行的小目标',
  '根据我的体质，推荐今天的茶饮和膳食',
  '我最近的状态总结：情绪、专注与睡眠',
  '帮我设计一个 25 分钟专注计划（含休息建议）',
  '最近总是睡不好，有什么助眠建议？',
  '如何缓解工作带来的焦虑情绪？',
]

const SuggestionsSchema = object({ timestamp: number(), questions: array(string()) })
const MAX_SUGGESTIONS = 6
const MIN_SUGGESTIONS = 3

/** Suggested questions for the AI search. The AI writes them for the user's profile and the time of day. */
export class SearchSuggestionService {
  static getInstance = () => searchSuggestionService

  /** Suggestions stay for four hours, even if the profile changes meanwhile. */
  getCachedSuggestions(): string[] | undefined {
    const cached = readCached(AI_SEARCH_SUGGESTIONS_KEY, SuggestionsSchema)
    return cached && Date.now() - cached.timestamp <= AI_SEARCH_SUGGESTIONS_TTL_MS ? cached.questions : undefined
  }

  saveSuggestions(questions: string[]) {
    writeCached(AI_SEARCH_SUGGESTIONS_KEY, { timestamp: Date.now(), questions })
  }

  /** Never rejects: without a usable answer, resolves to fixed suggestions, which are not cached. */
  async generateSuggestions(person: KnownPerson): Promise<string[]> {
    const cached = this.getCachedSuggestions()
    if (cached) return cached
    try {
      // Without `ask…`, which reports failures to the screen: it shows the fixed suggestions instead.
      const questions = parseQuestions(await aiService.generateContent(buildSuggestionPrompt(person, new Date())))
      this.saveSuggestions(questions)
      return questions
    } catch (error) {
      console.error('Failed to generate search suggestions:', error)
      return this.getDefaultSuggestions(person)
    }
  }

  getDefaultSuggestions({ zodiac }: KnownPerson): string[] {
    return [zodiac ? `今日运势（${zodiac}）` : '今日运势', ...DEFAULT_SEARCH_SUGGESTIONS].slice(0, MAX_SUGGESTIONS)
  }
}

export const searchSuggestionService = new SearchSuggestionService()

const buildSuggestionPrompt = ({ zodiac, chineseZodiac, mbti, bodyType }: KnownPerson, now: Date) => `
你是 Solvane 的智能助手。请为用户写出 6 条简短、有趣又用得上的搜索建议，也就是他此刻可能想问的问题。
话题在运势、健康、情绪、饮食、专注和睡眠之间分布开。

用户画像：
- 星座：${zodiac || '未知'}
- 生肖：${chineseZodiac || '未知'}
- MBTI：${mbti || '未知'}
- 体质：${getConstitutionName(bodyType) || '未知'}
- 当前时间：${now.getHours()}点${now.getMinutes()}分

要求：
1. 直接返回 JSON 字符串数组，例如：["今天适合穿什么颜色？", "午休多久最合适？"]
2. 不要使用 Markdown 代码块，只给出数组本身。
3. 每个问题不超过 20 个字，用口语，像用户自己在提问。
4. 贴合当前时段：早上可以问起床和早餐，晚上可以问睡眠和回顾一天。
5. 除 JSON 之外不要输出任何内容。`

function parseQuestions(answer: string): string[] {
  const text = answer.replace(/```(json)?/gi, '').trim()
  const questions = parseJsonList(text) ?? parseLines(text)
  const usable = questions.filter((item): item is string => typeof item === 'string' && item.trim() !== '')
  if (usable.length < MIN_SUGGESTIONS) throw new Error('Invalid AI response format')
  return usable.slice(0, MAX_SUGGESTIONS)
}

/** Models that ignore the JSON format usually write one numbered question per line. */
function parseLines(text: string): string[] {
  console.warn('Failed to parse AI suggestions, using raw lines or defaults')
  const lines = text.split('\n').map((line) =>
    line
      .trim()
      .replace(/^\d+[.、]\s*/, '')
      .trim(),
  )
  // Shorter or longer lines are hardly questions.
  return lines.filter(({ length }) => length > 4 && length < 30)
}
