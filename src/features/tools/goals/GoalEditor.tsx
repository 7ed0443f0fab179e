import { Minus, Plus } from 'lucide-react'
import { useState } from 'react'
import { Button, IconButton } from '@/ui/buttons'
import { EditorSheet } from '@/ui/EditorSheet'
import { ChoiceGroup, FieldPair, NumberField, SliderField, TextField } from '@/ui/fields'
import { clamp, parseNumber } from '@/utils/numbers'
import { GOAL_MODES, type Goal, type GoalDraft } from './goals'

const KEY_RESULT_EXAMPLES = [
  '例如：周一/三/五 各跑 30 分钟',
  '例如：准备运动装备，提前放门口',
  '例如：跑后拉伸 10 分钟',
]

/** Number of key results that the form and the cards show. Records can have more. */
export const KEY_RESULT_FIELDS = KEY_RESULT_EXAMPLES.length

/** The values of empty number fields. */
const DEFAULT_TARGET = 1
const DEFAULT_PROGRESS = 0

/** Numbers are kept as typed, and parsed on saving. */
type Fields = Omit<GoalDraft, 'target' | 'current'> & { target: string; current: string }

const toFields = (goal: Goal | undefined): Fields => ({
  title: goal?.title ?? '',
  keyResults: KEY_RESULT_EXAMPLES.map((_, index) => goal?.keyResults?.[index] ?? ''),
  mode: goal?.mode ?? 'count',
  target: String(goal?.target ?? DEFAULT_TARGET),
  current: String(goal?.current ?? DEFAULT_PROGRESS),
  unit: goal?.unit ?? '',
})

/** `undefined` if the text is not a number. */
const readNumber = (text: string, whenEmpty: number) => (text.trim() ? parseNumber(text) : whenEmpty)

type GoalEditorProps = {
  title: string
  goal?: Goal
  onClose: () => void
  /** Resolves to `false` if saving fails. */
  onSave: (draft: GoalDraft) => Promise<boolean>
}

export function GoalEditor({ title, goal, onClose, onSave }: GoalEditorProps) {
  // Not a `useDraft`, which would fill in the last input: the form starts with the goal each time.
  const [initialFields] = useState(() => toFields(goal))
  const [fields, setFields] = useState(initialFields)
  const edit = (change: Partial<Fields>) => setFields((current) => ({ ...current, ...change }))

  const save = () => {
    const target = readNumber(fields.target, DEFAULT_TARGET)
    const progress = readNumber(fields.current, DEFAULT_PROGRESS)
    // The other modes don't show these fields.
    if (fields.mode === 'count' && (target === undefined || progress === undefined)) return '请先改正标出的数字'
    const hiddenKeyResults = goal?.keyResults?.slice(KEY_RESULT_FIELDS) ?? []
    return onSave({
      ...fields,
      keyResults: [...fields.keyResults, ...hiddenKeyResults],
      target: target ?? DEFAULT_TARGET,
      current: progress ?? DEFAULT_PROGRESS,
    })
  }
  return (
    <EditorSheet
      title={title}
      onClose={onClose}
      save={save}
      changed={JSON.stringify(fields) !== JSON.stringify(initialFields)}
    >
      <TextField
        label="目标标题"
        required
        placeholder="例如：本周跑步 3 次"
        value={fields.title}
        onChange={(text) => edit({ title: text })}
      />
      <fieldset>
        <legend className="text-small text-soft">关键结果（2-3个关键动作）</legend>
        {KEY_RESULT_EXAMPLES.map((example, index) => (
          <TextField
            key={example}
            label=""
            aria-label={`关键结果 ${index + 1}`}
            placeholder={example}
            value={fields.keyResults[index]!}
            onChange={(text) => edit({ keyResults: fields.keyResults.with(index, text) })}
          />
        ))}
      </fieldset>
      <ChoiceGroup
        label="计量方式"
        className="grid-cols-3 large-text:grid-cols-1"
        value={fields.mode}
        options={GOAL_MODES}
        onChange={(mode) => edit({ mode })}
      />
      {fields.mode === 'count' && <CountFields fields={fields} edit={edit} />}
      {fields.mode === 'percent' && <PercentField fields={fields} edit={edit} />}
      {fields.mode === 'checkbox' && <DoneButton fields={fields} edit={edit} />}
    </EditorSheet>
  )
}

const NOT_A_NUMBER = '请填写数字'

type ModeProps = { fields: Fields; edit: (change: Partial<Fields>) => void }

function CountFields({ fields, edit }: ModeProps) {
  const target = readNumber(fields.target, DEFAULT_TARGET)
  const progress = readNumber(fields.current, DEFAULT_PROGRESS)
  const addToProgress = (step: number) => edit({ current: String((progress ?? DEFAULT_PROGRESS) + step) })
  return (
    <>
      <FieldPair>
        <NumberField
          label="目标值"
          inputMode="numeric"
          value={fields.target}
          error={target === undefined ? NOT_A_NUMBER : undefined}
          onChange={(text) => edit({ target: text })}
        />
        <TextField label="单位" placeholder="次/页/分钟" value={fields.unit} onChange={(unit) => edit({ unit })} />
      </FieldPair>
      <div className="flex items-end">
        <div className="flex-1">
          <NumberField
            label="完成进度"
            inputMode="numeric"
            value={fields.current}
            error={progress === undefined ? NOT_A_NUMBER : undefined}
            onChange={(text) => edit({ current: text })}
          />
        </div>
        <IconButton icon={Minus} label="-1" disabled={progress === undefined} onClick={() => addToProgress(-1)} />
        <IconButton
          icon={Plus}
          label="+1"
          className="at-edge"
          disabled={progress === undefined}
          onClick={() => addToProgress(1)}
        />
      </div>
    </>
  )
}

function PercentField({ fields, edit }: ModeProps) {
  const percent = clamp(Math.round(parseNumber(fields.current) ?? 0), 0, 100)
  return (
    <SliderField
      label="完成进度"
      value={percent}
      range={[0, 100]}
      words={`当前 ${percent}%`}
      onChange={(value) => edit({ current: String(value) })}
    />
  )
}

function DoneButton({ fields, edit }: ModeProps) {
  const isDone = (parseNumber(fields.current) ?? 0) >= 1
  return (
    <div>
      <p className="mb-2 text-small text-soft">完成进度</p>
      <Button
        className={`w-full ${isDone ? 'text-jade' : ''}`}
        aria-pressed={isDone}
        onClick={() => edit({ current: isDone ? '0' : '1' })}
      >
        {isDone ? '已完成（点击取消）' : '未完成（点击完成）'}
      </Button>
    </div>
  )
}
