import { useEffect, useMemo, useRef, useState } from 'react'
import type { UserProfile } from '@/services/profile/userProfile'
import { useCalorieTarget } from '@/services/wellness/calorieTarget'
import { getDayRecords } from '@/services/wellness/dayRecords'
import { type DietLogEntry, dietLogStore, sanitizeDietLogEntry, summarizeDietDay } from '@/services/wellness/dietLog'
import { AddButton } from '@/ui/AddButton'
import { AfterFirstPaint } from '@/ui/AfterFirstPaint'
import { useChosenDay } from '@/ui/hooks/useChosenDay'
import { useStored } from '@/ui/hooks/useStored'
import { PageFrame } from '@/ui/PageFrame'
import { DayBar } from '../diary/DayBar'
import { DiaryMenu } from '../diary/DiaryMenu'
import type { DiaryFile } from '../diary/diaryFile'
import { AddFood, resetMealCategory } from './AddFood'
import { DayOverview } from './DayOverview'
import { DayStrip } from './DayStrip'
import { DietAdvice } from './DietAdvice'
import { DietEntries } from './DietEntries'
import { EditFood } from './EditFood'
import { FoodShares } from './FoodShares'
import { MealSuggestion } from './MealSuggestion'
import { NutritionTrend } from './NutritionTrend'

const DIET_LOG_FILE: DiaryFile<DietLogEntry> = {
  type: 'solvane_diet_log',
  entries: dietLogStore.entries,
  readEntry: sanitizeDietLogEntry,
  required: 'name',
}

type DietLogScreenProps = { profile: UserProfile; onBack: () => void }

export function DietLogScreen({ profile, onBack }: DietLogScreenProps) {
  const log = useStored(dietLogStore.entries)
  const target = useCalorieTarget(profile)
  const { today, selected, select } = useChosenDay()
  const [isAdding, setIsAdding] = useState(false)
  const [edited, setEdited] = useState<DietLogEntry>()
  const bodyType = profile.bodyType?.trim() ?? ''
  // Each visit and each new day start with breakfast, but the input in an open sheet must not change.
  const mealResetOn = useRef('')
  useEffect(() => {
    if (isAdding || mealResetOn.current === today) return
    mealResetOn.current = today
    resetMealCategory()
  }, [isAdding, today])
  const entries = getDayRecords(log, selected)
  const summary = useMemo(() => summarizeDietDay(log, selected), [log, selected])
  return (
    <PageFrame
      title="Diet Log"
      subtitle="餐饮记录 · 统计 · 提醒"
      onBack={onBack}
      actions={<DiaryMenu diary={DIET_LOG_FILE} />}
    >
      <DayBar dateKey={selected} onSelect={select} />
      <DayStrip today={today} selected={selected} onSelect={select} />
      <DayOverview summary={summary} target={target} />
      <AfterFirstPaint>
        <MealSuggestion dateKey={selected} />
        <DietAdvice log={log} dateKey={selected} target={target} bodyType={bodyType} />
        <FoodShares counts={summary.byFood} />
        <DietEntries entries={entries} onEdit={setEdited} />
        {log.length > 0 && <NutritionTrend log={log} dateKey={selected} onSelect={select} />}
        {/* Room for the floating button. */}
        <div className="h-20" />
      </AfterFirstPaint>
      <AddButton label="添加记录" onClick={() => setIsAdding(true)} />
      {isAdding && <AddFood onClose={() => setIsAdding(false)} dateKey={selected} bodyType={bodyType} />}
      {edited && <EditFood entry={edited} onClose={() => setEdited(undefined)} />}
    </PageFrame>
  )
}
