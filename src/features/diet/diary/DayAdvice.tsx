import { AiPanel } from '@/blocks/ai/AiPanel'
import type { AiAnswer } from '@/blocks/ai/useAiAnswer'
import { AnswerTags } from '../AnswerTags'

type DayAdviceProps<Advice> = {
  title: string
  advice: AiAnswer<Advice>
  /** Shown if there is no answer. */
  hint: string
  /** Shown on a day without entries. */
  emptyHint: string
  hasEntries: boolean
  /** All by default. */
  maxReminders?: number
  /** The answer as plain text, for copying. */
  toText: (advice: Advice) => string
}

const WAITING = '正在分析这一天的记录...'

/** The AI's advice on a day of a diary: a short summary and reminders. */
export function DayAdvice<Advice extends { summary: string; reminders: readonly string[] }>({
  title,
  advice,
  hint,
  emptyHint,
  hasEntries,
  maxReminders,
  toText,
}: DayAdviceProps<Advice>) {
  // The AI may return neither a summary nor reminders.
  const isEmpty = !advice.answer?.summary && !advice.answer?.reminders.length
  const answer = isEmpty ? undefined : advice.answer
  if (!hasEntries) {
    return (
      <section className="ai">
        <div className="ai-head">
          <h3>{title}</h3>
        </div>
        <p className="text-small text-soft">{emptyHint}</p>
      </section>
    )
  }
  // The panel also shows the local text during a long request. The hint names its refresh button, which is hidden then.
  const draw = () =>
    answer ? (
      <>
        <p>{answer.summary}</p>
        <AnswerTags tags={answer.reminders.slice(0, maxReminders)} />
      </>
    ) : (
      <p className="text-small text-soft">{advice.status === 'waiting' ? WAITING : hint}</p>
    )
  return (
    <AiPanel
      title={title}
      reading={{ ...advice, answer: answer && toText(answer) }}
      local={hint}
      waiting={WAITING}
      draw={draw}
    />
  )
}
