import type { QuestionnaireProps } from '@/blocks/overlays/overlay'
import type { EnneagramNumber } from '@/services/profile/testResults'
import { useQuestionnaire } from '@/ui/hooks/useQuestionnaire'
import { QuestionPage } from '@/ui/QuestionPage'
import {
  ENNEAGRAM_QUESTIONS,
  type EnneagramQuestion,
  type EnneagramScores,
  getEnneagramScores,
} from './enneagramQuestions'

/** 36 choices between two statements; each choice is a point for a type. */
export function EnneagramTestScreen({ onBack, onComplete, onLeave }: QuestionnaireProps<EnneagramScores>) {
  const run = useQuestionnaire<EnneagramQuestion, EnneagramNumber>({
    name: 'enneagram',
    questions: ENNEAGRAM_QUESTIONS,
    stepDelayMs: 200,
    finishDelayMs: 1500,
    onComplete: (answers) => onComplete(getEnneagramScores(answers)),
    onLeave: (answers) => onLeave(getEnneagramScores(answers)),
  })
  return (
    <QuestionPage
      title="九型人格测试"
      onBack={onBack}
      run={run}
      counter={`题目 ${run.index + 1} / ${run.total}`}
      text="请选择最符合你的一项描述"
      options={run.question.options}
      waiting={{ heading: '正在分析人格模型...', text: '计算九型分布权重' }}
    />
  )
}
