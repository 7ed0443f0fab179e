import type { KnownPerson } from '../profile/samplePerson'
import type { MentalAgeResult } from '../profile/userProfile'
import { buildChakraSummaryText } from '../wellness/chakraFocus'
import { askForText, standIn } from './answers'
import { withTimeContext } from './timeContext'

const FAILED = standIn('未能生成深度解析，请静心感受当下的身心脉动。')

export const MENTAL_AGE_DIMENSIONS = [
  ['vitality', '心态活力'],
  ['responsibility', '责任感'],
  ['stability', '情绪稳定'],
  ['cognition', '认知深度'],
  ['maturity', '行为成熟'],
] as const

type MentalAge = Pick<MentalAgeResult, 'age' | 'scores'>

/** Interprets a mental-age result together with the chakra scores; never rejects. */
export const generateMentalAgeAnalysis = (profile: KnownPerson, result: MentalAge): Promise<string> =>
  askForText(
    { prompt: withTimeContext(buildMentalAgePrompt(profile, result)), label: 'AI Mental Age Analysis Error:' },
    { empty: '', failed: FAILED },
  )

const compareAges = (mentalAge: number, age: number) =>
  mentalAge > age ? `比实际更成熟 ${mentalAge - age}岁` : `比实际更年轻 ${age - mentalAge}岁`

function buildMentalAgePrompt(profile: KnownPerson, { age, scores }: MentalAge) {
  return `你是一位融合心理学、身心医学与灵性治愈的专家。
请结合用户的【心理年龄测试结果】与【脉轮能量分布】进行深度解读。

【测评背景】
用户实际年龄：${profile.age ? `${profile.age}岁` : '未知'}
心理年龄：${age}岁${profile.age ? `（${compareAges(age, profile.age)}）` : ''}
五维评分：${MENTAL_AGE_DIMENSIONS.map(([id, label]) => `${label}：${scores[id]}`).join('，')}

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
