import { useEffect, useEffectEvent, useState } from 'react'

type Question = { id: string | number }
type Options<Item extends Question, Value> = {
  questions: readonly Item[]
  /** How long the chosen answer shows before the next question comes. */
  stepDelay: number
  /** How long the waiting view shows after the last answer. */
  finishDelay: number
  /** Called once, with the answers by question id. */
  onComplete: (answers: Record<Item['id'], Value>) => void
  /** Takes the answers of who leaves during the waiting view; without it they go with the screen. */
  onLeave?: (answers: Record<Item['id'], Value>) => void
}

/**
 * Runs a test with one question a page. Answers are kept by question, so a second tap before the next page only
 * replaces the first; leaving early completes nothing. A test that another screen covers goes on when it is back.
 */
export function useQuestions<Item extends Question, Value>({
  questions,
  stepDelay,
  finishDelay,
  onComplete,
  onLeave,
}: Options<Item, Value>) {
  const [index, setIndex] = useState(0)
  const [answers, setAnswers] = useState({} as Record<Item['id'], Value>)
  const question = questions[index]!
  const id = question.id as Item['id']
  const isAnswered = Object.hasOwn(answers, id)
  const isLast = index === questions.length - 1
  const finished = isAnswered && isLast

  const goOn = useEffectEvent(() => (finished ? onComplete(answers) : setIndex(index + 1)))
  const leave = useEffectEvent(() => finished && onLeave?.(answers))
  useEffect(() => {
    if (!isAnswered) return
    let hasGoneOn = false
    const timer = setTimeout(
      () => {
        hasGoneOn = true
        goOn()
      },
      isLast ? finishDelay : stepDelay,
    )
    return () => {
      clearTimeout(timer)
      if (!hasGoneOn) leave()
    }
  }, [isAnswered, isLast, stepDelay, finishDelay])

  const answer = (value: Value) => {
    if (!finished) setAnswers((current) => ({ ...current, [id]: value }))
  }
  return { question, index, total: questions.length, chosen: answers[id] as Value | undefined, finished, answer }
}
