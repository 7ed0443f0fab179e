import { OnDemandAiPanel } from '@/blocks/ai/OnDemandAiPanel'
import { useAiAnswer } from '@/blocks/ai/useAiAnswer'
import { HelpInDanger } from '@/blocks/chat/HelpInDanger'
import { generateMoodHealingHint } from '@/services/prompts/mood'
import { BODY_SENSATIONS, type BodySensation, MOOD_TYPES, type MoodType } from '@/services/wellness/moodDiary'
import { Button } from '@/ui/buttons'
import { ChoiceGroup, TextArea } from '@/ui/fields'
import { useAsyncAction } from '@/ui/hooks/useAsyncAction'
import { announce, askToDiscard } from '@/ui/notices'
import { SectionHead } from '@/ui/PageFrame'
import { alertIfNotSaved, INPUT_STAYS } from '@/ui/saving'
import { parseDateKey } from '@/utils/days'
import { useMoodForm } from './moodForm'

const MOODS = Object.entries(MOOD_TYPES).map(([id, { icon, label, color }]) => ({
  value: id as MoodType,
  label: (
    <span className="flex flex-col items-center gap-1 py-2">
      <span className="text-2xl leading-tight">{icon}</span>
      <span style={{ color }}>{label}</span>
    </span>
  ),
}))

const SENSATIONS = Object.entries(BODY_SENSATIONS).map(([id, { icon, label, chakraName }]) => ({
  value: id as BodySensation,
  label: (
    <span className="flex flex-col items-center py-2">
      <span>
        {icon} {label}
      </span>
      <span className="text-faint text-label">{chakraName}</span>
    </span>
  ),
}))

export function TodayMood() {
  const { day, hasChanges, isToday, hasEntry, moodType, sensation, description, edit, save, showToday } = useMoodForm()
  const { once, isRunning: isSaving } = useAsyncAction()
  const dayName = isToday ? '今天' : formatMonthDay(day)
  const savedNote = `${dayName}的心情已记录${isToday ? '，你可以随时回来修改。' : '。'}`
  const submit = () =>
    once(async () => {
      if (await alertIfNotSaved(save(), INPUT_STAYS)) announce(savedNote)
    })
  const switchToToday = async () => {
    if (!hasChanges || (await askToDiscard())) showToday()
  }
  return (
    <div className="pt-8">
      <h2 className="font-display font-semibold text-title">{dayName}感觉怎么样？</h2>
      <p className="mt-1 text-small text-soft">记录此刻的真实感受，哪怕是微小的情绪</p>
      <div className="mt-5">
        <ChoiceGroup
          label="心情"
          className="grid-cols-4 *:px-1 large-text:grid-cols-2"
          value={moodType}
          options={MOODS}
          onChange={(mood) => edit({ moodType: mood })}
        />
      </div>
      <section className="mt-section">
        <SectionHead title="身体感受 (关联脉轮)" />
        <ChoiceGroup
          label="身体感受"
          className="grid-cols-3 *:px-1 large-text:grid-cols-1"
          value={sensation}
          options={SENSATIONS}
          onChange={(feeling) => edit({ sensation: feeling })}
        />
        {moodType && sensation && <HealingHint mood={moodType} sensation={sensation} />}
      </section>
      <section className="mt-section">
        <SectionHead title="补充描述 (可选)" />
        <TextArea
          label="补充描述"
          rows={5}
          placeholder="写点什么吧，记录下此刻的心境..."
          value={description}
          onChange={(text) => edit({ description: text })}
        />
        <HelpInDanger always text={description} className="mt-3" />
      </section>
      <Button kind="primary" className="mt-6 w-full" disabled={!moodType} busy={isSaving} onClick={submit}>
        {hasEntry ? '更新心情' : '发布心情'}
      </Button>
      {!isToday && (
        <Button kind="link" className="mt-2 w-full" onClick={switchToToday}>
          改记今天的心情
        </Button>
      )}
      {hasEntry && <p className="mt-3 text-center text-label text-soft">{savedNote}</p>}
    </div>
  )
}

function formatMonthDay(dateKey: string) {
  const { month, day } = parseDateKey(dateKey)!
  return `${month}月${day}日`
}

function HealingHint({ mood, sensation }: { mood: MoodType; sensation: BodySensation }) {
  const reading = useAiAnswer({
    id: `mood_hint_${mood}_${sensation}`,
    ask: () => generateMoodHealingHint(mood, sensation),
  })
  return (
    <div className="mt-6">
      <OnDemandAiPanel
        reading={reading}
        title="来自内在的指引"
        askLabel="获取身心疗愈指引"
        waiting="正在连结脉轮能量..."
      />
    </div>
  )
}
