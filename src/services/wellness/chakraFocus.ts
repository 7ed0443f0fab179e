/** Finds the one or two chakras that are furthest from balance, for prompts and advice. */

import { formatLocaleDate } from '@/utils/days'
import { formatSigned } from '@/utils/numbers'
import type { ChakraStatus, UserProfile } from '../profile/userProfile'
import { CHAKRAS, clampChakraScore, getChakraStateLabel, getOwnChakraOverall } from './chakras'

/** Lower than the limits of `getChakraState`, so a chakra in focus can still count as balanced. */
const NOTICEABLE_SCORE = 25
const MAX_FOCUS_CHAKRAS = 2

type ChakraFacts = Pick<UserProfile, 'chakraStatus' | 'chakraOverallScore' | 'chakraLastUpdated'>

/** Returns `undefined` without chakra data. */
export function summarizeChakraFocus(profile: ChakraFacts) {
  const { chakraStatus = {}, chakraLastUpdated } = profile
  const overall = getOwnChakraOverall(profile)
  if (overall === undefined) return undefined
  return {
    overall,
    updated: formatLocaleDate(chakraLastUpdated),
    focus: findFocusChakras(chakraStatus),
  }
}

function findFocusChakras(status: Partial<ChakraStatus>) {
  const chakras = CHAKRAS.map((chakra) => {
    const score = clampChakraScore(status[chakra.id] ?? 0)
    return { ...chakra, score, activity: getChakraStateLabel(score) }
  })
  return chakras
    .filter(({ score }) => Math.abs(score) >= NOTICEABLE_SCORE)
    .sort((a, b) => Math.abs(b.score) - Math.abs(a.score))
    .slice(0, MAX_FOCUS_CHAKRAS)
}

/** One line for a prompt; empty without chakra data. */
export function buildChakraSummaryText(profile: ChakraFacts): string {
  const summary = summarizeChakraFocus(profile)
  if (!summary) return ''
  const updated = summary.updated && `，更新时间${summary.updated}`
  const chakras = summary.focus.map(
    ({ name, score, activity, crystal, tuning }) =>
      `${name}${formatSigned(score)}（${activity}，水晶${crystal}，建议${tuning.slice(0, 2).join(' / ')}）`,
  )
  return `脉轮数据：总体指数${summary.overall}/100${updated}。重点脉轮：${chakras.join('；') || '整体较均衡'}。`
}
