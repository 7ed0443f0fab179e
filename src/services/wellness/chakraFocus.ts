/** Finds the one or two chakras that are furthest from balance, for prompts and advice. */

import { clamp } from '@/utils/numbers'
import type { UserProfile } from '../profile/userProfile'
import { CHAKRAS, clampChakraScore, computeChakraOverallScore, getChakraStateLabel } from './chakras'

const NOTICEABLE_SCORE = 25
const MAX_FOCUS = 2

type ChakraFacts = Pick<UserProfile, 'chakraStatus' | 'chakraOverallScore' | 'chakraLastUpdated'>

export function summarizeChakraFocus({ chakraStatus, chakraOverallScore, chakraLastUpdated }: ChakraFacts) {
  const status = chakraStatus && Object.keys(chakraStatus).length > 0 ? chakraStatus : undefined
  if (!status && chakraOverallScore === undefined) return undefined
  const overall =
    chakraOverallScore !== undefined
      ? clamp(Math.round(chakraOverallScore), 0, 100)
      : status && computeChakraOverallScore(status)
  const focus = status
    ? CHAKRAS.map((chakra) => {
        const score = clampChakraScore(status[chakra.id] ?? 0)
        return { ...chakra, score, activity: getChakraStateLabel(score) }
      })
        .sort((a, b) => Math.abs(b.score) - Math.abs(a.score))
        .filter(({ score }) => Math.abs(score) >= NOTICEABLE_SCORE)
        .slice(0, MAX_FOCUS)
    : []
  const updated = new Date(chakraLastUpdated ?? Number.NaN)
  return { overall, updated: Number.isNaN(updated.getTime()) ? '' : updated.toLocaleDateString('zh-CN'), focus }
}

/** One line for a prompt; empty without chakra data. */
export function buildChakraSummaryText(profile: ChakraFacts): string {
  const summary = summarizeChakraFocus(profile)
  if (!summary) return ''
  const updated = summary.updated && `，更新时间${summary.updated}`
  const chakras = summary.focus.map(
    ({ name, score, activity, crystal, tuning }) =>
      `${name}${score >= 0 ? '+' : ''}${score}（${activity}，水晶${crystal}，建议${tuning.slice(0, 2).join(' / ')}）`,
  )
  return `脉轮数据：总体指数${summary.overall}/100${updated}。重点脉轮：${chakras.join('；') || '整体较均衡'}。`
}
