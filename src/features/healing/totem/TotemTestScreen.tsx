import { RotateCcw } from 'lucide-react'
import type { QuestionnaireProps } from '@/blocks/overlays/overlay'
import { getProfile } from '@/services/profile/profileStore'
import type { TotemGuardianResult } from '@/services/profile/userProfile'
import { IconButton } from '@/ui/buttons'
import { useQuestionnaire } from '@/ui/hooks/useQuestionnaire'
import { Chip } from '@/ui/measures'
import { QuestionPage } from '@/ui/QuestionPage'
import { getDateKey } from '@/utils/days'
import { saveTaskDone } from './guardianDay'
import { scoreTotemTest } from './scoring'
import { TOTEM_QUESTIONS, type TotemQuestion } from './totemQuestions'

/** Ten questions, answered in any order, that determine the user's totems. */
export function TotemTestScreen({ onBack, onComplete, onLeave }: QuestionnaireProps<TotemGuardianResult>) {
  const run = useQuestionnaire<TotemQuestion, string>({
    name: 'totem',
    questions: TOTEM_QUESTIONS,
    finishDelayMs: 900,
    onComplete: (answers) => finish(answers, onComplete),
    onLeave: (answers) => finish(answers, onLeave),
  })
  const { question, answers, answered, total } = run
  return (
    <QuestionPage
      title="图腾匹配测试"
      subtitle={`${answered}/${total}`}
      onBack={onBack}
      actions={<IconButton icon={RotateCcw} label="重新开始" disabled={answered === 0} onClick={run.restart} />}
      run={run}
      counter={<Chip>{question.subtitle}</Chip>}
      text={question.title}
      options={question.options.map(({ id, text }) => ({ value: id, text }))}
      finishLabel={answered === total ? '生成图腾画像' : '请先答完全部'}
      waiting={{ heading: '正在召唤你的守护图腾...', text: '匹配力量动物、植物与守护资源' }}
    >
      <h3 className="mt-8 text-faint text-label">题目导航</h3>
      <div className="mt-2 grid grid-cols-10 gap-1 large-text:grid-cols-5">
        {TOTEM_QUESTIONS.map(({ id }, index) => (
          <button
            key={id}
            type="button"
            aria-label={`第 ${id} 题${answers[id] ? '，已回答' : ''}`}
            aria-current={id === question.id ? 'step' : undefined}
            className={`nums min-h-touch rounded-control border text-small ${
              id === question.id ? 'border-(--accent)' : 'border-line'
            } ${answers[id] ? 'text-jade' : 'text-soft'}`}
            onClick={() => run.goTo(index)}
          >
            {id}
          </button>
        ))}
      </div>
    </QuestionPage>
  )
}

function finish(answers: Record<number, string>, save: (result: TotemGuardianResult) => void) {
  const result = scoreTotemTest(answers)
  // Another plant means another task for today, which is not done yet.
  if (result.plantId !== getProfile().totemGuardian?.plantId) void saveTaskDone(getDateKey(), false)
  save(result)
}
