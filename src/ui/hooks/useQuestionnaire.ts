import { useEffect, useEffectEvent, useRef, useState } from 'react'
import { fallback, integer, literal, maxValue, minValue, number, object, pipe, record, string, union } from 'valibot'
import { removeText } from '@/platform/keyValueStore'
import { storedValue } from '@/platform/storedValue'
import { fnv1a32 } from '@/utils/random'
import { offerUndo } from '../deletion'
import { useStored } from './useStored'
import { useUnmount } from './useUnmount'

type Question = { id: string | number }
type Options<Item extends Question, Value> = {
  /** Unfinished answers are saved under this name, so that the user can continue later, even after a restart. */
  name: string
  questions: readonly Item[]
  /** Time between an answer and the next question. Without it, the user taps a button to go on. */
  stepDelayMs?: number
  /** Time between the last answer and `onComplete`, while the page shows a spinner. */
  finishDelayMs: number
  /** Called once, with the answers by question id. */
  onComplete: (answers: Record<Item['id'], Value>) => void
  /** Called if the user leaves during `finishDelayMs`. Without it, the answers are saved like unfinished ones. */
  onLeave?: (answers: Record<Item['id'], Value>) => void
}

/** The saved progress of a test; reset if the questions have changed, such as in a new version. */
export function storedProgress(name: string, questions: readonly Question[]) {
  /** A hash of the questions, which detects changes. */
  const asked = fnv1a32(JSON.stringify(questions))
  const start = { asked, index: 0, answers: {} }
  const Progress = object({
    asked: literal(asked),
    index: pipe(number(), integer(), minValue(0), maxValue(questions.length - 1)),
    answers: record(string(), union([string(), number()])),
  })
  return storedValue(`solvane_test:${name}`, fallback(Progress, start), () => start)
}

/** Runs a test with one question per page, for `QuestionPage`. Pauses while another screen covers it. */
export function useQuestionnaire<Item extends Question, Value extends string | number>({
  name,
  questions,
  stepDelayMs,
  finishDelayMs,
  onComplete,
  onLeave,
}: Options<Item, Value>) {
  type Answers = Record<Item['id'], Value>
  const [progress] = useState(() => storedProgress(name, questions))
  const { index, answers: stored } = useStored(progress)
  const answers = stored as Answers
  const answered = Object.keys(answers).length
  const total = questions.length
  const question = questions[index]!
  const isLast = index === total - 1

  const [isStarted, setIsStarted] = useState(answered === 0)
  const [isAdvancing, setIsAdvancing] = useState(false)
  const [result, setResult] = useState<Answers>()
  const isDelivered = useRef(false)

  const goTo = (next: number) => {
    setIsAdvancing(false)
    void progress.change((current) => ({ ...current, index: next }))
  }
  const finish = () => setResult(progress.read().answers as Answers)
  const advance = () => (isLast ? finish() : goTo(index + 1))

  const answer = (value: Value) => {
    if (result) return
    void progress.change((current) => ({ ...current, answers: { ...current.answers, [question.id]: value } }))
    if (stepDelayMs === undefined) return
    if (isLast) finish()
    else setIsAdvancing(true)
  }
  const advanceAutomatically = useEffectEvent(advance)
  useEffect(() => {
    if (!isAdvancing) return
    const timer = setTimeout(() => advanceAutomatically(), stepDelayMs)
    return () => clearTimeout(timer)
  }, [isAdvancing, stepDelayMs])

  const deliverResult = (receive: typeof onComplete) => {
    if (!result || isDelivered.current) return
    isDelivered.current = true
    // First, as `receive` may open the same test again.
    void removeText(progress.key)
    receive(result)
  }
  const complete = useEffectEvent(() => deliverResult(onComplete))
  useEffect(() => {
    if (!result) return
    const timer = setTimeout(() => complete(), finishDelayMs)
    return () => clearTimeout(timer)
  }, [result, finishDelayMs])
  useUnmount(() => onLeave && deliverResult(onLeave))

  const restart = () => {
    const before = progress.read()
    setIsStarted(true)
    setIsAdvancing(false)
    void removeText(progress.key)
    if (answered > 0) offerUndo(`已清空 ${answered} 题的回答`, () => void progress.write(before))
  }

  const canAdvance = isLast ? answered === total : Object.hasOwn(answers, question.id)
  return {
    question,
    index,
    total,
    answers,
    answered,
    chosen: answers[question.id as Item['id']] as Value | undefined,
    finished: result !== undefined,
    answer,
    goTo,
    /** Goes on or finishes the test. `undefined` if an answer is missing, or the next question is about to appear. */
    next: canAdvance && !isAdvancing ? advance : undefined,
    advancesAutomatically: stepDelayMs !== undefined,
    restart,
    /** Continues with the saved answers. `undefined` if there are none, or once the user has decided. */
    resume: isStarted || answered === 0 ? undefined : () => setIsStarted(true),
  }
}
