import { type InferOutput, number, object, string } from 'valibot'
import { readCached, writeCached } from '../cachedValue'
import type { KnownPerson } from '../profile/samplePerson'
import type { MentalAgeResult } from '../profile/userProfile'
import { buildChakraSummaryText } from '../wellness/chakraFocus'
import { askForText, askListening, isStandIn, standIn } from './answers'
import { withTimeContext } from './timeContext'

export const MENTAL_AGE_ANALYSIS_CACHE_KEY = 'solvane_mental_age_analysis_cache_v1'
export const MENTAL_AGE_ANALYSIS_TTL_MS = 3_600_000

const FAILED = standIn('未能生成深度解析，请静心感受当下的身心脉动。')
const ASSUMED_AGE = 25

const DIMENSIONS = [
  ['vitality', '心态活力'],
  ['responsibility', '责任感'],
  ['stability', '情绪稳定'],
  ['cognition', '认知深度'],
  ['maturity', '行为成熟'],
] as const

type MentalAge = Pick<MentalAgeResult, 'age' | 'scores'>

/** The last analysis, and the inputs that it was written for. */
const MentalAgeAnalysisCacheSchema = object({ signature: string(), cachedAt: number(), value: string() })
type MentalAgeAnalysisCache = InferOutput<typeof MentalAgeAnalysisCacheSchema>

/** Reads a mental-age result together with the chakra data; `onChunk` gets the text piece by piece. */
export async function generateMentalAgeAnalysis(
  profile: KnownPerson,
  result: MentalAge,
  onChunk?: (text: string) => void,
): Promise<string> {
  const startedAt = Date.now()
  const signature = getSignature(profile, result)
  const known = readCached(MENTAL_AGE_ANALYSIS_CACHE_KEY, MentalAgeAnalysisCacheSchema)
  if (known?.signature === signature && startedAt - known.cachedAt < MENTAL_AGE_ANALYSIS_TTL_MS) {
    onChunk?.(known.value)
    return known.value
  }
  const prompt = withTimeContext(buildMentalAgePrompt(profile, result))
  const request = () => askForText({ prompt, label: 'AI Mental Age Analysis Error:' }, { empty: '', failed: FAILED })
  const text = await (onChunk ? askListening({ onPiece: onChunk }, request) : request())
  if (!isStandIn(text)) keepAnalysis({ signature, cachedAt: startedAt, value: text })
  return text
}

const keepAnalysis = (analysis: MentalAgeAnalysisCache) => writeCached(MENTAL_AGE_ANALYSIS_CACHE_KEY, analysis)

const getSignature = ({ nickname, age, chakraStatus }: KnownPerson, result: MentalAge) =>
  [
    nickname,
    age,
    chakraStatus ? JSON.stringify(chakraStatus) : 'no-chakra',
    result.age,
    DIMENSIONS.map(([id]) => result.scores[id]).join(','),
  ].join('-')

function buildMentalAgePrompt(profile: KnownPerson, { age, scores }: MentalAge) {
  const realAge = profile.age || ASSUMED_AGE
  const gap = realAge - age
  return `你是一位融合心理学、身心医学与灵性治愈的专家。
请结合用户的【心理年龄测试结果】与【脉轮能量分布】进行深度解读。

【测评背景】
用户实际年龄：${realAge}岁
心理年龄：${age}岁（${gap >= 0 ? '比实际更年轻' : '比实际更成熟'} ${Math.abs(gap)}岁）
五维评分：${DIMENSIONS.map(([id, label]) => `${label}：${scores[id]}`).join('，')}

【灵性背景】
${buildChakraSummaryText(profile) || '暂无脉轮数据，请基于心理维度给出通用的身心平衡建议。'}

【解读任务】
1. 现状解析：从心理年龄与五维评分看用户当下的生命状态与心境，2 到 3 句。
2. 能量共振：说明心理维度与相应脉轮怎样彼此呼应，例如情绪稳定、认知深度与海底轮或顶轮的关系，2 到 3 句。
3. 身心建议：给出 3 条具体、今天就能做的建议，兼顾心理调节、身体锻炼或脉轮冥想。
4. 灵魂寄语：用一句疗愈而有哲思的话收尾。

【输出要求】
- 语气温暖、专业，有洞察力
- 让心理学与脉轮的说法自然相融，不说空话
- 全文 220 到 300 字
- 纯文本，段落清晰，各部分用【】标出小标题`
}
