import { AiPanel } from '@/blocks/ai/AiPanel'
import type { AiAnswer } from '@/blocks/ai/useAiAnswer'
import { AnswerTags } from '../AnswerTags'

type DayAdviceProps<Advice> = {
  title: string
  advice: AiAnswer<Advice>
  /** Stands where there is no answer. */
  hint: string
  /** Stands on a day without entries, which nobody can judge. */
  emptyHint: string
  hasEntries: boolean
  /** How many of the reminders are shown. */
  reminders?: number
  /** The answer as it is copied. */
  toText: (advice: Advice) => string
}

const WAITING = '正在分析这一天的记录...'

/** What a model makes of a diary's day: a sentence or two and its reminders. */
export function DayAdvice<Advice extends { summary: string; reminders: readonly string[] }>({
  title,
  advice,
  hint,
  emptyHint,
  hasEntries,
  reminders,
  toText,
}: DayAdviceProps<Advice>) {
  // A model may judge a day without a word about it.
  const answer = advice.answer?.summary || advice.answer?.reminders.length ? advice.answer : undefined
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
  const draw = () =>
    answer ? (
      <>
        <p>{answer.summary}</p>
        <AnswerTags tags={answer.reminders.slice(0, reminders)} />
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
