import type { QuestionnaireProps } from '@/blocks/overlays/overlay'
import type { ChakraStatus } from '@/services/profile/userProfile'
import { useQuestionnaire } from '@/ui/hooks/useQuestionnaire'
import { QuestionPage } from '@/ui/QuestionPage'
import {
  CHAKRA_TEST_QUESTIONS,
  CHAKRA_TEST_SCALE,
  type ChakraTestQuestion,
  scoreChakraTest,
} from './chakraTestQuestions'

/** Fourteen statements about oneself, two for each chakra. */
export function ChakraTestScreen({ onBack, onComplete, onLeave }: QuestionnaireProps<ChakraStatus>) {
  const run = useQuestionnaire<ChakraTestQuestion, number>({
    name: 'chakra',
    questions: CHAKRA_TEST_QUESTIONS,
    finishDelayMs: 1100,
    onComplete: (answers) => onComplete(scoreChakraTest(answers)),
    onLeave: (answers) => onLeave(scoreChakraTest(answers)),
  })
  return (
    <QuestionPage
      title="七脉轮详细测评"
      onBack={onBack}
      run={run}
      done={run.answered}
      text={run.question.question}
      options={CHAKRA_TEST_SCALE}
      finishLabel="完成评测"
      waiting={{ heading: '正在分析脉轮状态...', text: '生成七脉轮能量分布' }}
    />
  )
}
