import { PERIOD_PHASES, type PeriodPhase, type PeriodStats } from '../wellness/periodTracker'
import { ask } from './answers'

const REGULARITY = { very_regular: '非常规律', regular: '规律', irregular: '不规律' }

type PeriodAdviceInput = Pick<PeriodStats, 'averageCycleLength' | 'averageDuration'> & {
  /** Missing until there are enough records. */
  regularity?: PeriodStats['regularity']
  phase: PeriodPhase
}

/** Advice for a phase of the cycle. Rejects if the request fails: the screen then shows its own text. */
export const generatePeriodAdvice = (input: PeriodAdviceInput): Promise<string> =>
  ask({ prompt: buildPeriodPrompt(input), label: 'AI Period Error:' })

const buildPeriodPrompt = ({ averageCycleLength, averageDuration, regularity, phase }: PeriodAdviceInput) =>
  `用户目前的经期统计数据：平均周期${averageCycleLength}天，平均经期${averageDuration}天${regularity ? `，规律性：${REGULARITY[regularity]}` : ''}。
目前处于${PERIOD_PHASES[phase].label}。
请以资深女性健康专家的身份，分析用户的健康状况，并针对这个阶段给出饮食、运动和情绪管理方面的建议。要求：
1. 语气温柔、专业、有关怀。
2. 结合当前阶段的特点。
3. 给出三条具体的健康建议。
4. 不超过200字，使用中文。`
