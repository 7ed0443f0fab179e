import { roundTo } from '@/utils/numbers'
import { sumAmounts, sumByCategory } from '../money'
import { ask } from './answers'
import { renderPromptTemplate } from './templateEngine'
import { PROMPT_TEMPLATES } from './templates'

export type FinanceAnalysisInput = {
  /** The income of one month. */
  income: number
  /** The income of the year to analyse. To analyse a month, pass `income` again: the prompt compares the two. */
  annualIncome: number
  /** The balance that should be left at the end. */
  cutoffLine: number
  transactions: readonly { amount: number; category: string }[]
}

const TOP_CATEGORIES = 5
/** The prompt is about a year if `annualIncome` is more than this multiple of `income`. */
const MIN_YEAR_FACTOR = 1.1
/** A balance above the cutoff line by less than this share of it gets a warning. */
const WARNING_SHARE = 0.2

/** A short comment on the spending. Rejects if there is no answer: the screen then shows its own summary. */
export async function generateFinanceAnalysis(input: FinanceAnalysisInput): Promise<string> {
  const answer = await ask({ prompt: buildFinancePrompt(input), label: 'AI Finance Error:' })
  if (!answer) throw new Error('The finance analysis is empty')
  return answer
}

function buildFinancePrompt({ income, annualIncome, cutoffLine, transactions }: FinanceAnalysisInput) {
  const isYear = annualIncome > MIN_YEAR_FACTOR * income
  const baseIncome = isYear ? annualIncome : income
  const expense = sumAmounts(transactions)
  const balance = roundTo(baseIncome - expense, 2)
  const distance = roundTo(balance - cutoffLine, 2)
  const vars = {
    period: isYear ? '年度' : '月度',
    income: String(baseIncome),
    expense: String(expense),
    balance: String(balance),
    savings_rate: String(percentOf(balance, baseIncome)),
    cutoff_line: String(cutoffLine),
    cutoff_distance: distance < 0 ? String(distance) : `+${distance}`,
    risk_level: getRiskLevel(distance, cutoffLine),
  }
  const topCategories = sumByCategory(transactions)
    .slice(0, TOP_CATEGORIES)
    .map(({ category, sum: amount }, index) => ({
      line: `${index + 1}. ${category}: ${amount}元 (${percentOf(amount, expense)}%)`,
    }))
  if (topCategories.length === 0) topCategories.push({ line: '暂无支出记录' })
  const { nodes } = PROMPT_TEMPLATES.gemini_financial_analysis_v1
  return renderPromptTemplate(nodes, { vars, lists: { top_categories: topCategories } }, { strict: true }).text
}

/** A whole percentage; 0 if `whole` is 0. */
const percentOf = (part: number, whole: number) => (whole === 0 ? 0 : Math.round((part / whole) * 100))

function getRiskLevel(distance: number, cutoffLine: number) {
  if (distance < 0) return 'danger'
  return distance < WARNING_SHARE * cutoffLine ? 'warning' : 'good'
}
