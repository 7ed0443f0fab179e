import { useState } from 'react'
import type { UserProfile } from '@/services/profile/userProfile'
import {
  ACTION_SURVEY_QUESTIONS,
  type ActionSurveyAnswers,
  buildCustomActionPlan,
  saveActionPlan,
} from '@/services/wellness/actionPlan'
import { Button } from '@/ui/buttons'
import { PageFrame } from '@/ui/PageFrame'
import { ErrorLine } from '@/ui/states'
import { SurveyQuestion, tapOption } from '../SurveyQuestion'
import { NOT_SAVED } from '../weight/texts'

/** Six questions that choose the seven actions of a new plan. */
export function HealthActionSurvey({ profile, onBack }: { profile: UserProfile; onBack: () => void }) {
  const [index, setIndex] = useState(0)
  const [places, setPlaces] = useState<Partial<Record<string, number[]>>>({})
  const [problem, setProblem] = useState('')
  const { id, type, title, options } = ACTION_SURVEY_QUESTIONS[index]!
  const total = ACTION_SURVEY_QUESTIONS.length
  const isLast = index === total - 1
  const chosen = places[id] ?? []
  const finish = async () => {
    if (await saveActionPlan(buildCustomActionPlan(profile, readAnswers(places)))) return onBack()
    setProblem(NOT_SAVED)
  }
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
        onTap={(option) => setPlaces({ ...places, [id]: tapOption(type, chosen, option) })}
      />
      <ErrorLine text={problem} className="mt-8" />
      <Button
        kind="primary"
        className="mt-8 w-full"
        disabled={chosen.length === 0}
        onClick={() => (isLast ? finish() : setIndex(index + 1))}
      >
        {isLast ? '生成 7 项定制任务' : '继续'}
      </Button>
    </PageFrame>
  )
}

const readAnswers = (places: Partial<Record<string, number[]>>): ActionSurveyAnswers =>
  Object.fromEntries(
    ACTION_SURVEY_QUESTIONS.map(({ id, type, options }) => {
      const texts = (places[id] ?? []).map((place) => options[place]!)
      return [id, type === 'single' ? texts[0]! : texts]
    }),
  )
