import { analyzeDailyDiet, type DietAnalysis, DietAnalysisSchema } from '@/services/prompts/dietLog'
import { getDayRecords } from '@/services/wellness/dayRecords'
import {
  type DietLogEntry,
  FOOD_CATEGORY_LABELS,
  MEAL_CATEGORY_LABELS,
  summarizeDietDay,
} from '@/services/wellness/dietLog'
import { getDateKeyRange } from '@/utils/days'
import { fnv1aHex } from '@/utils/random'
import { DayAdvice } from '../diary/DayAdvice'
import { useDayAdvice } from '../diary/useDayAdvice'
import { hasTypedCalories } from './changedFood'

const TREND_DAYS = 7

type DietAdviceProps = { log: readonly DietLogEntry[]; dateKey: string; target: number; bodyType: string }

export function DietAdvice({ log, dateKey, target, bodyType }: DietAdviceProps) {
  const entries = getDayRecords(log, dateKey)
  const trend = getDateKeyRange(dateKey, TREND_DAYS).map((day) => ({
    dateKey: day,
    calories: summarizeDietDay(log, day).caloriesEstimate,
  }))
  const hasEntries = entries.length > 0
  const advice = useDayAdvice<DietAnalysis>({
    key: 'solvane_diet_log_ai_summary_cache_v1',
    schema: DietAnalysisSchema,
    facts: {
      dateKey,
      bodyTypeSignature: bodyType,
      targetCalories: target,
      // Hashed separately, as in the cached answers: another form would make them outdated.
      trendHash: fnv1aHex(JSON.stringify(trend.map((day) => ({ d: day.dateKey, c: day.calories })))),
      compact: listFacts(entries),
    },
    hasEntries,
    ask: () =>
      analyzeDailyDiet({
        dateKey,
        bodyType,
        targetCalories: target,
        recentCaloriesTrend: trend.filter((day) => getDayRecords(log, day.dateKey).length > 0),
        entries: entries.map((entry) => ({
          meal: MEAL_CATEGORY_LABELS[entry.mealCategory],
          category: FOOD_CATEGORY_LABELS[entry.foodCategory],
          name: entry.name,
          score: entry.score,
          calories: entry.calories,
          isByHand: hasTypedCalories(entry),
        })),
      }),
  })
  return (
    <div className="mt-section">
      <DayAdvice
        title="AI 健康建议"
        advice={advice}
        hint="点击右上角刷新生成 AI 建议"
        emptyHint="先记录几条饮食，再生成 AI 建议"
        hasEntries={hasEntries}
        maxReminders={2}
        toText={describe}
      />
    </div>
  )
}

/** For the hash. Sorted, so that the order of the entries makes no difference. */
function listFacts(entries: readonly DietLogEntry[]) {
  const facts = entries.map((entry) => ({
    m: entry.mealCategory,
    c: entry.foodCategory,
    n: entry.name,
    s: entry.score,
    g: entry.grams,
    cal: entry.calories,
    nut: entry.nutrition,
  }))
  const getSortKey = ({ m, c, n, s, g, cal }: (typeof facts)[number]) => [m, c, n, s, g, cal].join('')
  return facts.sort((a, b) => getSortKey(a).localeCompare(getSortKey(b)))
}

/** For copying. */
const describe = ({ summary, caloriesEstimate, macro, reminders }: DietAnalysis) =>
  [
    summary,
    `热量≈${caloriesEstimate}kcal`,
    `碳水${macro.carbPct}% 蛋白${macro.proteinPct}% 脂肪${macro.fatPct}%`,
    `提醒：${reminders.join('；')}`,
  ].join('\n')
