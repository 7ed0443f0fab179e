import { useState } from 'react'
import { areAllSaved } from '@/platform/storedValue'
import { getConstitutionName } from '@/services/wellness/constitutions'
import {
  type ExerciseAssessment as Answers,
  EXERCISE_ASSESSMENT_QUESTIONS,
  exerciseRecordStore,
} from '@/services/wellness/exerciseRecords'
import { Button } from '@/ui/buttons'
import { useAsyncAction } from '@/ui/hooks/useAsyncAction'
import { Modal } from '@/ui/Modal'
import { toast } from '@/ui/notices'
import { alertIfNotSaved, INPUT_STAYS } from '@/ui/saving'
import { ignoreSecondTap } from '@/ui/secondTap'
import { getChosenAfterTap, SurveyQuestion } from '../SurveyQuestion'
import { computeExerciseTarget } from './exerciseSummary'

/** Indexes of the chosen options, by question id. Values are ambiguous: two options can have the same one. */
type ChosenOptions = Partial<Record<string, number[]>>

/** Assigns each saved value to the first option that has it and is still free. */
function findChosenOptions(answers: Answers | null): ChosenOptions {
  const chosen: ChosenOptions = {}
  for (const { id, type, options } of EXERCISE_ASSESSMENT_QUESTIONS) {
    const values = [answers?.[id] ?? []].flat()
    const found: number[] = []
    for (const value of values) {
      const freeIndex = options.findIndex((option, index) => option.value === value && !found.includes(index))
      if (freeIndex >= 0) found.push(freeIndex)
    }
    // With multiple choice, an empty list is an answer, too: the user has unticked all options.
    const isAnswered = found.length > 0 || (type === 'multi' && answers?.[id] !== undefined)
    if (isAnswered) chosen[id] = found
  }
  return chosen
}

const toAnswers = (chosen: ChosenOptions): Answers =>
  Object.fromEntries(
    EXERCISE_ASSESSMENT_QUESTIONS.map(({ id, type, options }) => {
      const values = (chosen[id] ?? []).map((index) => options[index]!.value)
      return [id, type === 'single' ? values[0]! : values]
    }),
  )

type ExerciseAssessmentProps = { isOpen: boolean; onClose: () => void; bodyType: string | undefined }

/** Asks three questions to compute the daily target. Keeps unsaved answers until the screen closes. */
export function ExerciseAssessment({ isOpen, onClose, bodyType }: ExerciseAssessmentProps) {
  const [chosen, setChosen] = useState(() => findChosenOptions(exerciseRecordStore.getAssessment()))
  const { once } = useAsyncAction()
  if (!isOpen) return null
  const finish = () =>
    once(async () => {
      const answers = toAnswers(chosen)
      const target = computeExerciseTarget(answers, bodyType)
      const saving = areAllSaved([exerciseRecordStore.saveTarget(target), exerciseRecordStore.saveAssessment(answers)])
      if (!(await alertIfNotSaved(saving, INPUT_STAYS))) return
      onClose()
      toast(`每日运动目标：${target} kcal`)
    })
  return <Questions chosen={chosen} bodyType={bodyType} onClose={onClose} onChange={setChosen} onFinish={finish} />
}

type QuestionsProps = {
  chosen: ChosenOptions
  onChange: (chosen: ChosenOptions) => void
  onFinish: () => void
  onClose: () => void
  bodyType: string | undefined
}

function Questions({ chosen, onChange, onFinish, onClose, bodyType }: QuestionsProps) {
  const [index, setIndex] = useState(0)
  const { id, type, title, options } = EXERCISE_ASSESSMENT_QUESTIONS[index]!
  const total = EXERCISE_ASSESSMENT_QUESTIONS.length
  const isLast = index === total - 1
  const isAnswered = chosen[id] !== undefined
  const goToNext = () => {
    // The next question may have a saved answer, and a double tap would then skip it.
    ignoreSecondTap()
    setIndex(index + 1)
  }
  return (
    <Modal
      kind="page"
      title="运动量评估"
      onClose={onClose}
      footer={
        <>
          {index > 0 && <Button onClick={() => setIndex(index - 1)}>上一步</Button>}
          <Button kind="primary" disabled={!isAnswered} onClick={isLast ? onFinish : goToNext}>
            {isLast ? '完成评估' : '继续'}
          </Button>
        </>
      }
    >
      <SurveyQuestion
        step={index + 1}
        total={total}
        position={`STEP ${index + 1} / ${total}`}
        kind={type === 'multi' ? '可多选' : '单项选择'}
        title={title}
        options={options.map(({ label }) => label)}
        chosen={chosen[id] ?? []}
        onTap={(option) => onChange({ ...chosen, [id]: getChosenAfterTap(type, chosen[id], option) })}
      />
      <p className="mt-8 text-center text-faint text-label">当前体质：{getConstitutionName(bodyType) || '未评测'}</p>
    </Modal>
  )
}
