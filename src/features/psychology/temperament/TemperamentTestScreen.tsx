/*
 * Runs the temperament questionnaire: the hook keeps the current question and the answers, the
 * page displays them, and the answers become scores before they are handed to the caller.
 */
import type { QuestionnaireProps } from '@/blocks/overlays/overlay'
import { useQuestionnaire } from '@/ui/hooks/useQuestionnaire'
import { QuestionPage } from '@/ui/QuestionPage'
import {
  getTemperamentScores,
  TEMPERAMENT_ANSWERS,
  TEMPERAMENT_QUESTIONS,
  type TemperamentQuestion,
  type TemperamentScores,
} from './temperamentQuestions'

/** 20 statements, five for each temperament; the user rates how well each describes them. */
export function TemperamentTestScreen({ onBack, onComplete, onLeave }: QuestionnaireProps<TemperamentScores>) {
  const run = useQuestionnaire<TemperamentQuestion, number>({
    name: 'temperament',
    questions: TEMPERAMENT_QUESTIONS,
    stepDelayMs: 200,
    finishDelayMs: 1500,
    onComplete: (answers) => onComplete(getTemperamentScores(answers)),
    // May be called with gaps in the answers: a question without one counts as 0, so the scores
    // are still complete.
    onLeave: (answers) => onLeave(getTemperamentScores(answers)),
  })
  return (
    <QuestionPage
      title="气质类型测试"
      onBack={onBack}
      run={run}
      text={run.question.question}
      options={TEMPERAMENT_ANSWERS}
      waiting={{ heading: '正在分析气质类型...', text: '计算各维度分值分布' }}
    />
  )
}
