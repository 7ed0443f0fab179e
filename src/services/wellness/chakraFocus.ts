import { clamp } from '@/utils/numbers'
import type { UserProfile } from '../profile/userProfile'
import { CHAKRAS, clampChakraScore, computeChakraOverallScore, getChakraStateLabel } from './chakras'

/** The chakras that stand out most, for texts that speak to the person's state. */

const NOTICEABLE_SCORE = 25
const MAX_FOCUS = 2

export function summarizeChakraFocus({ chakraStatus, chakraOverallScore, chakraLastUpdated }: UserProfile) {
  const status = chakraStatus && Object.keys(chakraStatus).length > 0 ? chakraStatus : undefined
  if (!status && chakraOverallScore === undefined) return undefined
  const overall =
    chakraOverallScore !== undefined
      ? clamp(Math.round(chakraOverallScore), 0, 100)
      : status && computeChakraOverallScore(status)
  const focus = status
    ? CHAKRAS.map(({ id, name, crystal, tuning }) => {
        const score = clampChakraScore(status[id] ?? 0)
        return { id, name, score, activity: getChakraStateLabel(score), crystal, tuning: tuning.slice(0, 2) }
      })
        .sort((a, b) => Math.abs(b.score) - Math.abs(a.score))
        .filter(({ score }) => Math.abs(score) >= NOTICEABLE_SCORE)
        .slice(0, MAX_FOCUS)
    : []
  return { overall, lastUpdated: chakraLastUpdated, focus }
}

/** One line for a prompt; empty without chakra data. */
export function buildChakraSummaryText(profile: UserProfile): string {
  const summary = summarizeChakraFocus(profile)
  if (!summary) return ''
  const updated = summary.lastUpdated ? `，更新时间${new Date(summary.lastUpdated).toLocaleDateString('zh-CN')}` : ''
  const chakras = summary.focus.map(
    ({ name, score, activity, crystal, tuning }) =>
      `${name}${score >= 0 ? '+' : ''}${score}（${activity}，水晶${crystal}，建议${tuning.join(' / ')}）`,
  )
  return `脉轮数据：总体指数${summary.overall}/100${updated}。重点脉轮：${chakras.join('；') || '整体较均衡'}。`
}
