import type { QuestionnaireProps } from '@/blocks/overlays/overlay'
import { useQuestionnaire } from '@/ui/hooks/useQuestionnaire'
import { QuestionPage } from '@/ui/QuestionPage'
import { getMbtiCode, MBTI_QUESTIONS, type MbtiLetter, type MbtiQuestion } from './mbtiQuestions'

/** 30 choices between two habits; each choice counts for one letter of the type. */
export function MbtiTestScreen({ onBack, onComplete, onLeave }: QuestionnaireProps<string>) {
  const run = useQuestionnaire<MbtiQuestion, MbtiLetter>({
    name: 'mbti',
    questions: MBTI_QUESTIONS,
    stepDelayMs: 250,
    finishDelayMs: 1500,
    onComplete: (answers) => onComplete(getMbtiCode(answers)),
    onLeave: (answers) => onLeave(getMbtiCode(answers)),
  })
  return (
    <QuestionPage
      title="MBTI 性格测试"
      onBack={onBack}
      run={run}
      text={run.question.question}
      options={run.question.options.map((option, index) => ({ ...option, mark: 'AB'[index] }))}
      waiting={{ heading: '正在分析你的性格基因...', text: '基于荣格心理类型理论进行多维度计算' }}
    />
  )
}
