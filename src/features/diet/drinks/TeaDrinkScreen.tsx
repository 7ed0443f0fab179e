import { BookOpen } from 'lucide-react'
import { useMemo, useState } from 'react'
import type { UserProfile } from '@/services/profile/userProfile'
import type { DrinkIntakeAdvice } from '@/services/prompts/drinks'
import { getConstitutionName } from '@/services/wellness/constitutions'
import { getDayRecords } from '@/services/wellness/dayRecords'
import { getDrinkById } from '@/services/wellness/drinkCatalogue'
import { normalizeTeaEntry, summarizeTeaDay, type TeaLogEntry, teaLogStore } from '@/services/wellness/teaLog'
import { openOverlay } from '@/services/windowEvents'
import { AddButton } from '@/ui/AddButton'
import { AfterFirstPaint } from '@/ui/AfterFirstPaint'
import { Button, IconButton } from '@/ui/buttons'
import { deleteRecord } from '@/ui/deletion'
import { useChosenDay } from '@/ui/hooks/useChosenDay'
import { useStored } from '@/ui/hooks/useStored'
import { PageFrame } from '@/ui/PageFrame'
import { getDateKeyRange, moveDay } from '@/utils/days'
import { DayAdvice } from '../diary/DayAdvice'
import { DayBar } from '../diary/DayBar'
import { DiaryMenu } from '../diary/DiaryMenu'
import type { DiaryFile } from '../diary/diaryFile'
import { AddDrink } from './AddDrink'
import { DrinkEntries } from './DrinkEntries'
import { DrinkOverview } from './DrinkOverview'
import { DrinkTrend } from './DrinkTrend'
import { adaptToLimits, assessDrinkStatus, getDayLimits } from './drinkLimits'
import { EditDrink } from './EditDrink'
import { useDrinkAdvice } from './useDrinkAdvice'

const TREND_DAYS = 7

const TEA_LOG_FILE: DiaryFile<TeaLogEntry> = {
  type: 'solvane_tea_log',
  entries: teaLogStore.entries,
  readEntry: normalizeTeaEntry,
  required: 'drinkId',
}

const remove = (entry: TeaLogEntry) =>
  deleteRecord(teaLogStore.entries, entry, getDrinkById(entry.drinkId)?.name ?? entry.drinkId)

type TeaDrinkScreenProps = { profile: UserProfile; onBack: () => void }

/** In the texts, 今日 means the selected day, also a past one. Only the button 今日 means today. */
export function TeaDrinkScreen({ profile, onBack }: TeaDrinkScreenProps) {
  const log = useStored(teaLogStore.entries)
  const { today, selected, select } = useChosenDay()
  const [isAdding, setIsAdding] = useState(false)
  const [edited, setEdited] = useState<TeaLogEntry>()
  const entries = getDayRecords(log, selected)
  const week = useMemo(
    () => getDateKeyRange(selected, TREND_DAYS).map((dateKey) => summarizeTeaDay(log, dateKey)),
    [log, selected],
  )
  const day = week.at(-1)!
  const advice = useDrinkAdvice({ entries, week, profile })
  const limits = getDayLimits(profile, advice.answer)
  const answer = advice.answer && adaptToLimits(advice.answer, limits)

  const describe = ({ guide, reminders }: DrinkIntakeAdvice) => {
    const caffeineMg = day.caffeineMgTotal
    const sugarG = day.sugarGTotal
    const intake = {
      bodyTypeId: profile.bodyType ?? '',
      caffeineMg,
      caffeineLimitMg: limits.caffeineMg,
      sugarG,
      sugarLimitG: limits.sugarG,
    }
    return [
      guide ?? assessDrinkStatus(intake),
      '',
      `今日：咖啡因${caffeineMg}mg / 上限${limits.caffeineMg}mg；糖${sugarG}g / 上限${limits.sugarG}g`,
      ...(reminders.length > 0 ? [`提醒：${reminders.join('；')}`] : []),
    ].join('\n')
  }
  return (
    <PageFrame
      title="TEA & COFFEE"
      subtitle="茶饮健康 · 记录 · 限制"
      onBack={onBack}
      actions={
        <>
          <IconButton icon={BookOpen} label="茶饮健康指南" onClick={() => openOverlay('drink_guide')} />
          <DiaryMenu diary={TEA_LOG_FILE} />
        </>
      }
    >
      <DayBar dateKey={selected} onSelect={select}>
        <Button kind="link" onClick={() => select(moveDay(selected, -1))}>
          昨日
        </Button>
        <Button kind="link" disabled={selected === today} onClick={() => select(today)}>
          今日
        </Button>
      </DayBar>
      <p className="mt-3 text-faint text-label">
        体质：{getConstitutionName(profile.bodyType) || '未设置'} · AI 会基于咖啡因/糖与体质给出当日上限
      </p>
      <DrinkOverview day={day} limits={limits} />
      <div className="mt-6">
        <DayAdvice
          title="AI 今日上限与提示"
          advice={{ ...advice, answer }}
          hint="点击右上角刷新生成 AI 上限（当天同记录会自动复用缓存）"
          emptyHint="先记录几条饮用，再生成 AI 上限与提示"
          hasEntries={entries.length > 0}
          toText={describe}
        />
      </div>
      <AfterFirstPaint>
        <DrinkEntries entries={entries} onEdit={setEdited} onRemove={remove} />
        <DrinkTrend week={week} limits={limits} onSelect={select} />
        {/* Room for the floating button. */}
        <div className="h-20" />
      </AfterFirstPaint>
      <AddButton label="添加饮用" onClick={() => setIsAdding(true)} />
      {isAdding && <AddDrink onClose={() => setIsAdding(false)} dateKey={selected} />}
      {edited && <EditDrink entry={edited} onClose={() => setEdited(undefined)} onRemove={() => remove(edited)} />}
    </PageFrame>
  )
}
