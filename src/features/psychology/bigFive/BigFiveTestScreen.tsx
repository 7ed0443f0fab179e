import type { QuestionnaireProps } from '@/blocks/overlays/overlay'
import type { BigFiveResult } from '@/services/profile/userProfile'
import { useQuestionnaire } from '@/ui/hooks/useQuestionnaire'
import { QuestionPage } from '@/ui/QuestionPage'
import { BIG_FIVE_STATEMENTS, type BigFiveStatement, getBigFiveScores, LIKERT_SCALE } from './bigFiveStatements'

const createResult = (answers: Record<number, number>): BigFiveResult => ({
  scores: getBigFiveScores(answers),
  lastUpdated: new Date().toISOString(),
})

const ANSWERS = LIKERT_SCALE.map(({ label, value }) => ({ text: label, value }))

/** 25 statements, five for each trait, with five levels of agreement. */
export function BigFiveTestScreen({ onBack, onComplete, onLeave }: QuestionnaireProps<BigFiveResult>) {
  const run = useQuestionnaire<BigFiveStatement, number>({
    name: 'big five',
    questions: BIG_FIVE_STATEMENTS,
    stepDelayMs: 160,
    finishDelayMs: 900,
    onComplete: (answers) => onComplete(createResult(answers)),
    onLeave: (answers) => onLeave(createResult(answers)),
  })
  return (
    <QuestionPage
      title="大五人格（OCEAN）"
      onBack={onBack}
      run={run}
      text={run.question.statement}
      options={ANSWERS}
      waiting={{ heading: '正在生成大五人格画像...', text: '分析 OCEAN 五维倾向' }}
    />
  )
}
