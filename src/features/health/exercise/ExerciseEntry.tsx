import { Plus } from 'lucide-react'
import { useState } from 'react'
import { AiFailure } from '@/blocks/ai/AiFailure'
import type { UserProfile } from '@/services/profile/userProfile'
import { DEFAULT_KCAL_PER_HOUR } from '@/services/prompts/exercise'
import { createRecordId, exerciseRecordStore, listExerciseTypes } from '@/services/wellness/exerciseRecords'
import { bringIntoView } from '@/ui/bringIntoView'
import { Button } from '@/ui/buttons'
import { EditorSheet } from '@/ui/EditorSheet'
import { ChoiceGroup, NumberField, Slider } from '@/ui/fields'
import { useStored } from '@/ui/hooks/useStored'
import { Figure } from '@/ui/measures'
import { WaitingLine } from '@/ui/states'
import { getDateKey } from '@/utils/days'
import { useCalorieEstimate } from './useCalorieEstimate'

const QUICK_MINUTES = ['15', '30', '45', '60']
const MIN_MINUTES = 5
const MAX_MINUTES = 120

/** Also accepts full-width digits, which Chinese input methods can produce. */
const readMinutes = (text: string) => Number.parseInt(text.normalize('NFKC'), 10) || 0

type ExerciseEntryProps = {
  isOpen: boolean
  onClose: () => void
  onNewType: () => void
  profile: UserProfile
}

const EMPTY_DRAFT: { typeId?: string; minutes: string } = { minutes: '30' }

/** Records an exercise. The draft is still there when the sheet reopens. */
export function ExerciseEntry({ isOpen, onClose, onNewType, profile }: ExerciseEntryProps) {
  const types = listExerciseTypes(useStored(exerciseRecordStore.customTypes))
  const [draft, setDraft] = useState(EMPTY_DRAFT)
  const type = types.find(({ id }) => id === draft.typeId)
  const duration = readMinutes(draft.minutes)
  const estimate = useCalorieEstimate(type?.name, duration, profile)
  if (!isOpen) return null

  const setMinutes = (minutes: string) => setDraft({ ...draft, minutes })
  /** `canSave` requires a type and an estimate. */
  const save = async () => {
    const now = new Date()
    const isSaved = await exerciseRecordStore.saveRecord({
      id: createRecordId(),
      type: type!.name,
      duration,
      calories: estimate.calories!,
      date: getDateKey(now),
      timestamp: now.toISOString(),
    })
    if (isSaved) setDraft(EMPTY_DRAFT)
    return isSaved
  }
  return (
    <EditorSheet
      title="记录运动"
      onClose={onClose}
      save={save}
      saveLabel="保存记录"
      canSave={estimate.calories !== undefined}
      cannotSaveReason={estimate.waiting ? '正在估算消耗，请稍等' : '请先选择项目和运动时长'}
      cancelButton={null}
    >
      <ChoiceGroup
        label="选择项目"
        showLabel
        end={
          <Button kind="link" icon={Plus} onClick={onNewType}>
            新增项目
          </Button>
        }
        className="grid-cols-4 *:px-1 large-text:grid-cols-1"
        value={draft.typeId}
        options={types.map(({ id, name }) => ({ value: id, label: <Name text={name} /> }))}
        onChange={(typeId) => setDraft({ ...draft, typeId })}
      />
      <section>
        <NumberField
          label="运动时长"
          placeholder="手动"
          inputMode="numeric"
          maxLength={4}
          unit="min"
          value={draft.minutes}
          onChange={setMinutes}
        />
        <ChoiceGroup
          label="常用时长"
          className="mt-4 grid-cols-4 large-text:grid-cols-2"
          value={String(duration)}
          options={QUICK_MINUTES.map((value) => ({ value, label: value }))}
          onChange={setMinutes}
        />
        <Slider
          label="运动时长"
          value={duration}
          range={[MIN_MINUTES, MAX_MINUTES]}
          step={5}
          onChange={(minutes) => setMinutes(String(minutes))}
        />
      </section>
      <Estimate {...estimate} />
    </EditorSheet>
  )
}

const Name = ({ text }: { text: string }) => <span className="line-clamp-2 min-w-0 break-words">{text}</span>

function Estimate({ waiting, calories, isDefault, failure, ask }: ReturnType<typeof useCalorieEstimate>) {
  // After a tap on the button, an error is scrolled into view: it may be below the edge of the sheet.
  const [wasTapped, setWasTapped] = useState(false)
  const isKnown = calories !== undefined
  return (
    <section aria-live="polite">
      <h3 className="text-small text-soft">AI 估算消耗</h3>
      <div className="flex min-h-touch flex-wrap items-center justify-between gap-x-3">
        {(isKnown || !waiting) && (
          <span className="text-faint text-small">
            <Figure size="figure" className="text-paper">
              {calories ?? '--'}
            </Figure>
            {isKnown && ' kcal'}
          </span>
        )}
        {waiting && <WaitingLine text="计算中..." />}
        {isKnown && !waiting && isDefault && (
          <Button
            kind="link"
            onClick={() => {
              setWasTapped(true)
              ask?.()
            }}
          >
            点击测算
          </Button>
        )}
      </div>
      {failure !== undefined && (
        <div ref={wasTapped ? bringIntoView : undefined}>
          <AiFailure failure={failure} />
        </div>
      )}
      {isKnown && isDefault && <p className="text-faint text-label">按每小时约 {DEFAULT_KCAL_PER_HOUR} 千卡计算</p>}
    </section>
  )
}
