import { Check } from 'lucide-react'
import { type ReactNode, useRef } from 'react'
import { Button } from './buttons'
import { useOnChange } from './hooks/useOnChange'
import type { useQuestionnaire } from './hooks/useQuestionnaire'
import { focusSilently } from './lostFocus'
import { Bar } from './measures'
import { PageFrame } from './PageFrame'
import { ignoreRestOfDoubleTap } from './secondTap'
import { EmptyState, WaitingState } from './states'

type Run<Value extends string | number> = Omit<
  ReturnType<typeof useQuestionnaire<{ id: string | number }, Value>>,
  'question' | 'answers'
>

type QuestionPageProps<Value extends string | number> = {
  title: string
  subtitle?: string
  onBack: () => void
  actions?: ReactNode
  /** The result of `useQuestionnaire`. */
  run: Run<Value>
  /** Replaces "问题 3 / 45" above the question. */
  counter?: ReactNode
  /** Number of questions that the progress bar shows as done; by default those before this one. */
  done?: number
  text: string
  options: readonly { value: Value; text: string; mark?: string }[]
  /** Label of the button that finishes the test. */
  finishLabel?: string
  /** A small line at the end of the page. */
  foot?: string
  /** Shown after the last answer, while the result is being prepared. */
  waiting: { heading: string; text?: string }
  /** Shown below the answers. */
  children?: ReactNode
}

/** One question of a test, with a progress bar and its answers as large buttons. */
export function QuestionPage<Value extends string | number>({
  title,
  subtitle,
  onBack,
  actions,
  run,
  counter = `问题 ${run.index + 1} / ${run.total}`,
  done = run.index,
  text,
  options,
  finishLabel = '完成测评',
  foot,
  waiting,
  children,
}: QuestionPageProps<Value>) {
  const { index, total, chosen, next } = run
  const question = useRef<HTMLHeadingElement>(null)
  const hasOpened = useRef(false)
  // `undefined` while the page offers to resume, so that the question after it counts as new.
  const shownIndex = run.resume ? undefined : index
  useOnChange(shownIndex, () => {
    question.current?.closest('main')?.scrollTo(0, 0)
    // Reads out the new question. A page that opens begins with its title.
    if (hasOpened.current && question.current) focusSilently(question.current)
    hasOpened.current = true
    // The second tap of a double tap would answer a question that the user has not read.
    ignoreRestOfDoubleTap()
  })

  if (run.finished) {
    return (
      <PageFrame title={title} subtitle={subtitle} fill>
        <div className="grid h-full place-content-center">
          <WaitingState text={waiting.heading} />
          {waiting.text && <p className="text-center text-label text-faint">{waiting.text}</p>}
        </div>
      </PageFrame>
    )
  }
  if (run.resume) {
    return (
      <PageFrame title={title} subtitle={subtitle} onBack={onBack} fill>
        <div className="grid min-h-full place-content-center">
          <EmptyState emblem="续" heading="上次的测评还没有做完" text={`已回答 ${run.answered} / ${total} 题`}>
            <div className="grid gap-3">
              <Button kind="primary" onClick={run.resume}>
                继续上次的测评
              </Button>
              <Button onClick={run.restart}>从头开始</Button>
            </div>
          </EmptyState>
        </div>
      </PageFrame>
    )
  }
  const isLast = index === total - 1
  const hasBackButton = index > 0 || !run.advancesAutomatically
  const hasNextButton = next !== undefined || !run.advancesAutomatically
  return (
    <PageFrame title={title} subtitle={subtitle} onBack={onBack} actions={actions} fill>
      <Bar percent={(done / total) * 100} tint="paper" label="测试进度" className="mt-6" />
      <p className="nums mt-6 text-label text-faint">{counter}</p>
      <h2 ref={question} className="mt-3 min-h-24 text-title leading-relaxed">
        {text}
      </h2>
      <div className="mt-4 grid gap-3">
        {options.map((option) => (
          <button
            key={option.value}
            type="button"
            className="choice min-h-14 justify-start text-left text-body"
            aria-pressed={option.value === chosen}
            onClick={() => run.answer(option.value)}
          >
            {option.mark && <span className="text-faint">{option.mark}</span>}
            <span className="flex-1">{option.text}</span>
            {option.value === chosen && <Check size={18} />}
          </button>
        ))}
      </div>
      {children}
      <div className="mt-6 flex min-h-touch flex-wrap items-center justify-between gap-3">
        {hasBackButton && (
          <Button kind="link" className="justify-start" disabled={index === 0} onClick={() => run.goTo(index - 1)}>
            上一题
          </Button>
        )}
        {hasNextButton && (
          <Button
            kind={run.advancesAutomatically ? 'link' : 'primary'}
            className="ml-auto justify-end"
            disabled={!next}
            onClick={next}
          >
            {isLast ? finishLabel : '下一题'}
          </Button>
        )}
      </div>
      {foot && <p className="mt-4 text-center text-faint text-label">{foot}</p>}
    </PageFrame>
  )
}
