import { useState } from 'react'
import type { UserProfile } from '@/services/profile/userProfile'
import {
  ACTION_SURVEY_QUESTIONS,
  type ActionSurveyAnswers,
  buildCustomActionPlan,
  saveActionPlan,
} from '@/services/wellness/actionPlan'
import { Button } from '@/ui/buttons'
import { useAsyncAction } from '@/ui/hooks/useAsyncAction'
import { PageFrame } from '@/ui/PageFrame'
import { alertIfNotSaved, INPUT_STAYS } from '@/ui/saving'
import { getChosenAfterTap, SurveyQuestion } from '../SurveyQuestion'

/** Indexes of the chosen options, by question id. */
type ChosenOptions = Partial<Record<string, number[]>>

/** Asks six questions, and saves a plan of the seven tasks that match the answers best. */
export function HealthActionSurvey({ profile, onBack }: { profile: UserProfile; onBack: () => void }) {
  const [index, setIndex] = useState(0)
  const [chosenOptions, setChosenOptions] = useState<ChosenOptions>({})
  const { id, type, title, options } = ACTION_SURVEY_QUESTIONS[index]!
  const total = ACTION_SURVEY_QUESTIONS.length
  const isLast = index === total - 1
  const chosen = chosenOptions[id] ?? []
  const { once } = useAsyncAction()
  const finish = () =>
    // A second tap while saving would also close the screen behind this one.
    once(async () => {
      const saving = saveActionPlan(buildCustomActionPlan(profile, toAnswers(chosenOptions)))
      if (await alertIfNotSaved(saving, INPUT_STAYS)) onBack()
    })
  return (
    <PageFrame title="健康打卡定制" onBack={onBack} fill>
      <SurveyQuestion
        step={index + 1}
        total={total}
        position={`${index + 1} / ${total}`}
        kind={type === 'multi' ? '多选题' : '单选题'}
        title={title}
        options={options}
        chosen={chosen}
        onTap={(option) => setChosenOptions({ ...chosenOptions, [id]: getChosenAfterTap(type, chosen, option) })}
      />
      <Button
        kind="primary"
        className="mt-8 w-full"
        disabled={chosen.length === 0}
        onClick={isLast ? finish : () => setIndex(index + 1)}
      >
        {isLast ? '生成 7 项定制任务' : '继续'}
      </Button>
    </PageFrame>
  )
}

const toAnswers = (chosenOptions: ChosenOptions): ActionSurveyAnswers =>
  Object.fromEntries(
    ACTION_SURVEY_QUESTIONS.map(({ id, type, options }) => {
      const texts = (chosenOptions[id] ?? []).map((index) => options[index]!)
      return [id, type === 'single' ? texts[0]! : texts]
    }),
  )
