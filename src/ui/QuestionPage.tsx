import { Check } from 'lucide-react'
import { type ReactNode, useLayoutEffect, useRef } from 'react'
import { Bar } from './measures'
import { PageFrame } from './PageFrame'
import { ignoreSecondTap } from './secondTap'
import { WaitingState } from './states'

type QuestionPageProps<Value> = {
  title: string
  subtitle?: string
  onBack?: () => void
  /** What `useQuestions` returns. */
  run: { index: number; total: number; chosen: Value | undefined; finished: boolean; answer: (value: Value) => void }
  text: string
  options: readonly { value: Value; text: string }[]
  /** The waiting view names the work that is being done. */
  waiting: { heading: string; text?: string }
  children?: ReactNode
}

/** One question of a test: how far it is, the question, and its answers as large targets. */
export function QuestionPage<Value extends string | number>({
  title,
  subtitle,
  onBack,
  run: { index, total, chosen, finished, answer },
  text,
  options,
  waiting,
  children,
}: QuestionPageProps<Value>) {
  const question = useRef<HTMLHeadingElement>(null)
  // biome-ignore lint/correctness/useExhaustiveDependencies: the page goes on to another question.
  useLayoutEffect(() => {
    // Each question begins at its top, wherever the page before it was left.
    question.current?.closest('main')?.scrollTo(0, 0)
    // It would answer a question that nobody has read.
    ignoreSecondTap()
  }, [index])
  if (finished) {
    return (
      <PageFrame title={title} subtitle={subtitle} onBack={onBack} fill>
        <div className="grid h-full place-content-center">
          <WaitingState text={waiting.heading} />
          {waiting.text && <p className="text-center text-label text-faint">{waiting.text}</p>}
        </div>
      </PageFrame>
    )
  }
  return (
    <PageFrame title={title} subtitle={subtitle} onBack={onBack} fill>
      <Bar percent={(index / total) * 100} tint="paper" label="测试进度" className="mt-6" />
      <p className="nums mt-6 text-label text-faint">
        问题 {index + 1} / {total}
      </p>
      <h2 ref={question} className="mt-3 min-h-24 text-title leading-relaxed">
        {text}
      </h2>
      {children}
      <div className="mt-4 grid gap-3">
        {options.map((option) => (
          <button
            key={option.value}
            type="button"
            className="choice min-h-14 justify-start text-left text-body"
            aria-pressed={option.value === chosen}
            onClick={() => answer(option.value)}
          >
            <span className="flex-1">{option.text}</span>
            {option.value === chosen && <Check size={18} />}
          </button>
        ))}
      </div>
    </PageFrame>
  )
}
