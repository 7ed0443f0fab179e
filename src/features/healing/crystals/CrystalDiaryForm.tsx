import { ChevronDown, ChevronUp } from 'lucide-react'
import { useState } from 'react'
import { HelpInDanger } from '@/blocks/chat/HelpInDanger'
import { CRYSTALS, FIRST_CRYSTALS } from '@/services/catalogue/crystals'
import { Button, Buttons, IconButton } from '@/ui/buttons'
import { Form, SelectField, TextArea, TextField } from '@/ui/fields'
import { useAsyncAction } from '@/ui/hooks/useAsyncAction'
import { createDraft, useDraft } from '@/ui/hooks/useDraft'
import { SectionHead } from '@/ui/PageFrame'
import { alertIfNotSaved, INPUT_STAYS } from '@/ui/saving'
import { CrystalChoice } from './CrystalChoice'
import {
  AFTER_EMOTIONS,
  BEFORE_EMOTIONS,
  type CrystalLogEntry,
  type CrystalLogFields,
  saveCrystalLog,
} from './crystalDiary'

const EMPTY: CrystalLogFields = { crystalId: '', beforeEmotion: '', afterEmotion: '', note: '' }

const pickFields = ({ crystalId, beforeEmotion, afterEmotion, note }: CrystalLogFields): CrystalLogFields => ({
  crystalId,
  beforeEmotion,
  afterEmotion,
  note,
})

/** Each day has its own draft, which stays until it is saved or discarded. */
const getStoredDraft = (date: string, log: CrystalLogEntry | undefined) =>
  createDraft(log ? pickFields(log) : EMPTY, `crystal_diary:${date}`)

export function hasUnsavedDraft(date: string, log: CrystalLogEntry | undefined): boolean {
  const { value, empty } = getStoredDraft(date, log)
  // Without a saved draft, `value` is the object `empty` itself.
  return value !== empty
}

type CrystalDiaryFormProps = { date: string; log: CrystalLogEntry | undefined; onDone: () => void }

export function CrystalDiaryForm({ date, log, onDone }: CrystalDiaryFormProps) {
  const [storedDraft] = useState(() => getStoredDraft(date, log))
  const { draft, edit, clear } = useDraft(storedDraft)
  const { once, isRunning: isSaving } = useAsyncAction()
  const { crystalId, beforeEmotion, afterEmotion, note } = draft
  const close = () => {
    clear()
    onDone()
  }
  const save = async () => {
    const isSaved = await alertIfNotSaved(saveCrystalLog(date, draft), INPUT_STAYS)
    if (isSaved) close()
  }
  return (
    <Form onSubmit={() => once(save)} className="mt-3">
      <CrystalPicker value={crystalId} onChange={(id) => edit({ crystalId: id })} />
      <section>
        <SectionHead title="情绪转变" />
        <div className="grid grid-cols-2 gap-x-5 large-text:grid-cols-1 large-text:gap-y-5">
          <EmotionField
            label="初始情绪"
            placeholder="输入你的情绪..."
            presets={BEFORE_EMOTIONS}
            value={beforeEmotion}
            onChange={(emotion) => edit({ beforeEmotion: emotion })}
          />
          <EmotionField
            label="转变至"
            placeholder="输入转换后的情绪..."
            presets={AFTER_EMOTIONS}
            value={afterEmotion}
            onChange={(emotion) => edit({ afterEmotion: emotion })}
          />
        </div>
      </section>
      <TextArea
        label="心得备注 (可选)"
        showLabel
        rows={3}
        placeholder="记录任何浮现的念头或感受..."
        value={note}
        onChange={(text) => edit({ note: text })}
      />
      <HelpInDanger always text={[beforeEmotion, afterEmotion, note].join('。')} />
      <Buttons>
        {log && <Button onClick={close}>取消</Button>}
        <Button
          type="submit"
          kind="primary"
          busy={isSaving}
          disabled={!crystalId || !beforeEmotion.trim() || !afterEmotion.trim()}
        >
          保存日记
        </Button>
      </Buttons>
    </Form>
  )
}

/** Shows only the first crystals until expanded; starts expanded if the selected one is not among them. */
function CrystalPicker({ value, onChange }: { value: string; onChange: (crystalId: string) => void }) {
  const [showsAll, setShowsAll] = useState(() => value !== '' && !FIRST_CRYSTALS.some(({ id }) => id === value))
  return (
    <section>
      <SectionHead title="选择共振水晶">
        <IconButton
          icon={showsAll ? ChevronUp : ChevronDown}
          label={showsAll ? '折叠水晶选择器' : '展开水晶选择器'}
          aria-expanded={showsAll}
          className="at-edge"
          onClick={() => setShowsAll(!showsAll)}
        />
      </SectionHead>
      <CrystalChoice
        label="选择共振水晶"
        crystals={showsAll ? CRYSTALS : FIRST_CRYSTALS}
        value={value}
        onChange={onChange}
      />
      <p className="mt-2 text-faint text-label">
        {showsAll ? '已展开全部水晶，可点击右上角箭头折叠。' : '默认展示前两行，点击右上角箭头查看全部。'}
      </p>
    </section>
  )
}

const CUSTOM = '自定义...'

type EmotionFieldProps = {
  label: string
  placeholder: string
  presets: readonly string[]
  value: string
  onChange: (emotion: string) => void
}

/** A preset emotion, or custom text in a second field, which has no visible label of its own. */
function EmotionField({ label, placeholder, presets, value, onChange }: EmotionFieldProps) {
  // A new entry starts with the text field. Not derived from `value` later: the field must stay when the text typed so
  // far equals a preset.
  const [isCustom, setIsCustom] = useState(!presets.includes(value))
  const choose = (choice: string) => {
    setIsCustom(choice === CUSTOM)
    onChange(choice === CUSTOM ? '' : choice)
  }
  return (
    <div className="min-w-0">
      <SelectField
        label={label}
        value={isCustom ? CUSTOM : value}
        options={[...presets, CUSTOM].map((emotion) => ({ value: emotion, label: emotion }))}
        onChange={choose}
      />
      {isCustom && (
        <TextField
          label=""
          aria-label={`${label}，自己写`}
          placeholder={placeholder}
          value={value}
          onChange={onChange}
        />
      )}
    </div>
  )
}
