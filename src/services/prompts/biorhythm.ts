import { BIORHYTHM_CYCLES, type BiorhythmScore } from '@/utils/calendar/biorhythm'
import { askForText, standIn } from './answers'

/** `empty` also shows before the first answer. */
export const INSIGHT_TEXTS = {
  empty: standIn('天人合一，顺应时势，今日宜静心养气。'),
  failed: standIn('目前星象数据解析中，建议根据个人体感调整节奏。体力与情绪的交织提醒您：稳中求进是今日上策。'),
}
export const ADVICE_TEXTS = {
  empty: standIn('生命如潮汐，起伏皆有意义。本月请保持内心定力，顺势而为。'),
  failed: standIn(
    '星辰合力，趋势已现。建议在体力高峰期（+50以上）处理高强度事务，而在情绪低潮期（-50以下）保持内心平和。生活的美好在于觉知与平衡。',
  ),
}

/** Interprets the scores of a day; never rejects. */
export function generateBiorhythmInsight(scores: readonly BiorhythmScore[]): Promise<string> {
  const values = scores.map(({ label, score }) => `${label}(${score}%)`)
  const prompt = `基于人体生物节律理论，当前数值如下：${values.join('、')}。
请以专业身心顾问的身份，简要分析今日的整体状态，并给出行动建议。
要求：语气温暖而有洞察力，约 100 字，用中文书写；针对当前这组高低起伏，给出具体的生活或工作建议。`
  return askForText({ prompt, label: 'AI Insight Error:' }, INSIGHT_TEXTS)
}

/** The prompt contains only these days, but asks for advice on 30. */
const DAYS_IN_PROMPT = 10

/**
 * Advice for the next 30 days; never rejects. `days` has the values of each day from today on, in the order of
 * `BIORHYTHM_CYCLES`.
 */
export function generateBiorhythmAdvice(days: readonly (readonly number[])[]): Promise<string> {
  const describeDay = (values: readonly number[], index: number) => {
    const cycles = BIORHYTHM_CYCLES.map(({ label }, cycle) => `${label}${Math.round(values[cycle]!)}%`)
    return `第${index}天: ${cycles.join(', ')}`
  }
  const prompt = `基于人体生物节律理论，用户未来${DAYS_IN_PROMPT}天的预测数据如下：${days.slice(0, DAYS_IN_PROMPT).map(describeDay).join('; ')}。
请以资深身心健康专家的身份，为接下来 30 天提供周期性的生活建议。要求：
1. 概括整体趋势（高峰、低谷与波动期）。
2. 给出有针对性的建议：何时适合全力工作，何时适合交流情感，何时需要多休息。
3. 语气专业而有人情味，约 200 字，用中文书写。
4. 附上一句本月的“能量金句”。`
  return askForText({ prompt, label: 'AI Advice Error:' }, ADVICE_TEXTS)
}
