import type { QuestionnaireProps } from '@/blocks/overlays/overlay'
import type { MentalAgeResult } from '@/services/profile/userProfile'
import { useQuestionnaire } from '@/ui/hooks/useQuestionnaire'
import { Chip } from '@/ui/measures'
import { QuestionPage } from '@/ui/QuestionPage'
import { getMentalAge, MENTAL_AGE_QUESTIONS, type MentalAgeQuestion } from './mentalAgeQuestions'

const CATEGORY_LABELS = { mindset: '心智层面', cognition: '认知层面', behavior: '行为层面' }

const createResult = (answers: Record<number, number>): MentalAgeResult => ({
  ...getMentalAge(answers),
  lastUpdated: new Date().toISOString(),
})

/** 18 situations with three or four reactions; each reaction stands for an age. */
export function MentalAgeTestScreen({ onBack, onComplete, onLeave }: QuestionnaireProps<MentalAgeResult>) {
  const run = useQuestionnaire<MentalAgeQuestion, number>({
    name: 'mental age',
    questions: MENTAL_AGE_QUESTIONS,
    stepDelayMs: 0,
    finishDelayMs: 1500,
    onComplete: (answers) => onComplete(createResult(answers)),
    onLeave: (answers) => onLeave(createResult(answers)),
  })
  const { id, category, text, options } = run.question
  return (
    <QuestionPage
      title="心理年龄测试"
      subtitle="Mental Age Test"
      onBack={onBack}
      run={run}
      counter={
        <>
          <Chip>Q{id}</Chip> {CATEGORY_LABELS[category]}
        </>
      }
      // Unlike in the other tests, the bar also counts this question, and is full on the last one. Ids begin with 1.
      done={id}
      text={text}
      options={options.map((option, index) => ({ text: option.text, value: index }))}
      foot="你的选择将用于生成个人心理画像"
      waiting={{ heading: '正在分析你的心理画像...', text: '正在同步心智、认知与行为层面的评估数据' }}
    />
  )
}
