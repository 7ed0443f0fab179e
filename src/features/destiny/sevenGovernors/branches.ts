import type { SevenGovernorsReading } from '@/services/prompts/sevenGovernors'
import { EARTHLY_BRANCHES } from '@/utils/calendar/elements'

const BRANCHES: readonly string[] = EARTHLY_BRANCHES

/** Words for "unknown" that contain the branch 未. */
const UNKNOWN = /未(?:知|详|定|提供)/g

/** Finds the branch in an AI answer, which may write 子 as 子宫 or 命宫在子. */
export const findBranch = (text: string) =>
  [...text.replace(UNKNOWN, '')].find((character) => BRANCHES.includes(character))

const shortenBranch = (text: string) => findBranch(text) ?? text

/** Returns the chart with each branch as a single character, so that branches can be compared. */
export const normalizeBranches = (chart: SevenGovernorsReading['chart']): SevenGovernorsReading['chart'] => ({
  ...chart,
  mingGong: shortenBranch(chart.mingGong),
  palaces: chart.palaces.map((palace) => ({ ...palace, earthBranch: shortenBranch(palace.earthBranch) })),
  stars: chart.stars.map((star) => ({ ...star, palace: shortenBranch(star.palace) })),
})
