/*
 * Asks the AI for drink limits and reminders for one day, based on its entries and the week's
 * trend. The hook gives `useDayAdvice` two views of the same data: compact facts that decide
 * whether a cached answer still fits, and a fuller request that is built only when `ask` runs. The
 * helpers below turn entries and day summaries into these two forms.
 */
import { withoutSamplePerson } from '@/services/profile/samplePerson'
import type { UserProfile } from '@/services/profile/userProfile'
import { type DrinkIntakeAdvice, DrinkIntakeAdviceSchema, generateDrinkAdvice } from '@/services/prompts/drinks'
import { getConstitutionName } from '@/services/wellness/constitutions'
import { getDrinkById } from '@/services/wellness/drinkCatalogue'
import type { TeaDaySummary, TeaLogEntry } from '@/services/wellness/teaLog'
import { useDayAdvice } from '../diary/useDayAdvice'
import { getMinorLimits } from './drinkLimits'

/**
 * `week` must not be empty, and its last day must be the one that `entries` belong to: the date
 * and today's totals are taken from there.
 */
type DrinkDay = {
  entries: readonly TeaLogEntry[]
  /** The seven days up to the selected one. */
  week: readonly TeaDaySummary[]
  profile: UserProfile
}

/** Limits and reminders by the AI. */
export function useDrinkAdvice({ entries, week, profile }: DrinkDay) {
  const day = week.at(-1)!
  // Trimmed once for both uses, so that stray spaces change neither the hash nor the name lookup.
  const bodyType = profile.bodyType?.trim() ?? ''
  return useDayAdvice<DrinkIntakeAdvice>({
    key: 'solvane_tea_log_ai_summary_cache_v1',
    schema: DrinkIntakeAdviceSchema,
    // The short names are part of the hash: others would make cached answers outdated.
    facts: {
      dateKey: day.dateKey,
      bodyTypeSignature: bodyType,
      compact: listFacts(entries),
      trend: week.map((each) => ({ d: each.dateKey, c: each.caffeineMgTotal, g: each.sugarGTotal })),
    },
    hasEntries: entries.length > 0,
    // The profile is spread first, so that the fields after it win: `bodyType` is sent as a name
    // instead of the stored value. `highestLimits` is `undefined` for adults.
    ask: () =>
      generateDrinkAdvice({
        ...withoutSamplePerson(profile),
        dateKey: day.dateKey,
        bodyType: getConstitutionName(bodyType),
        highestLimits: getMinorLimits(profile),
        todayTotals: toIntake(day),
        recentTrend: week.map((each) => ({ dateKey: each.dateKey, ...toIntake(each) })),
        entries: entries.map(describeEntry),
      }),
  })
}

/**
 * Shared by today's totals and the trend, so that the prompt gets both under the same field names.
 */
const toIntake = ({ totalServings, caffeineMgTotal, sugarGTotal }: TeaDaySummary) => ({
  servings: totalServings,
  caffeineMg: caffeineMgTotal,
  sugarG: sugarGTotal,
})

/** For the hash. Sorted, so that the order of the entries makes no difference. */
const listFacts = (entries: readonly TeaLogEntry[]) =>
  entries
    .map((entry) => ({
      d: entry.drinkId,
      ml: entry.cupMl,
      s: entry.servings,
      c: entry.caffeineMg,
      g: entry.sugarG,
    }))
    .sort((a, b) => `${a.d}${a.ml}${a.s}`.localeCompare(`${b.d}${b.ml}${b.s}`))

/**
 * The amounts come from the entry, not from the catalogue. For a drink that the catalogue doesn't
 * know, the id serves as the name and the descriptive fields stay `undefined`.
 */
function describeEntry({ drinkId, cupMl, servings, caffeineMg, sugarG }: TeaLogEntry) {
  const drink = getDrinkById(drinkId)
  return {
    name: drink ? `${drink.categoryLabel}/${drink.name}` : drinkId,
    brand: drink?.brand,
    caffeineMark: drink?.caffeineMark,
    sugarMark: drink?.sugarMark,
    tips: drink?.quickTips,
    cupMl,
    servings,
    caffeineMg,
    sugarG,
  }
}
