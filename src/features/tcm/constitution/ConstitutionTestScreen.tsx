import { saveConstitutionTest } from '@/services/profile/testResults'
import { CONSTITUTION_QUESTIONS } from '@/services/wellness/constitutionQuestions'
import type { ConstitutionScores } from '@/services/wellness/constitutionScores'
import { useQuestionnaire } from '@/ui/hooks/useQuestionnaire'
import { QuestionPage } from '@/ui/QuestionPage'

const ANSWERS = [
  { value: 0, text: '没有 (根本不)' },
  { value: 1, text: '很少 (有一点)' },
  { value: 2, text: '经常 (非常明显)' },
]

type Answers = Readonly<Record<string, number>>

function computeScores(answers: Answers): ConstitutionScores {
  const scores: Record<string, number> = {}
  for (const { id, typeId } of CONSTITUTION_QUESTIONS) scores[typeId] = (scores[typeId] ?? 0) + (answers[id] ?? 0)
  return scores
}

type ConstitutionTestScreenProps = {
  onBack: () => void
  /** Called when the result has been saved, unless the user has left the page. */
  onComplete?: () => void
}

/** 45 questions about how often a sign applies. */
export function ConstitutionTestScreen({ onBack, onComplete }: ConstitutionTestScreenProps) {
  const saveResult = (answers: Answers) => saveConstitutionTest(computeScores(answers))
  const run = useQuestionnaire<(typeof CONSTITUTION_QUESTIONS)[number], number>({
    name: 'constitution',
    questions: CONSTITUTION_QUESTIONS,
    stepDelayMs: 200,
    finishDelayMs: 1500,
    onComplete: (answers) => {
      saveResult(answers)
      onComplete?.()
    },
    // Saves the result if the user leaves during the analysis, so that the 45 answers aren't lost.
    onLeave: saveResult,
  })
  return (
    <QuestionPage
      title="中医体质辨识"
      onBack={onBack}
      run={run}
      text={run.question.text}
      options={ANSWERS}
      waiting={{ heading: '正在分析中医体质...', text: '综合九种体质特征进行辨识' }}
    />
  )
}
