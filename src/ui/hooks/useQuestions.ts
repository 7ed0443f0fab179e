import { useEffect, useRef, useState } from 'react'

type Question = { id: string | number }
type Options<Item extends Question, Value> = {
  questions: readonly Item[]
  /** How long the chosen answer shows before the next question comes. */
  stepDelay: number
  /** How long the waiting view shows after the last answer. */
  finishDelay: number
  /** Called once, with the answers by question id. */
  onComplete: (answers: Record<Item['id'], Value>) => void
}

/**
 * Runs a test with one question a page. Answers are kept by question, so a second tap before the next page only
 * replaces the first; leaving early completes nothing.
 */
export function useQuestions<Item extends Question, Value>({
  questions,
  stepDelay,
  finishDelay,
  onComplete,
}: Options<Item, Value>) {
  const [index, setIndex] = useState(0)
  const [finished, setFinished] = useState(false)
  const [chosen, setChosen] = useState<Value>()
  const answers = useRef({} as Record<Item['id'], Value>)
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined)
  useEffect(() => () => clearTimeout(timer.current), [])

  const advance = () => {
    timer.current = undefined
    setIndex((current) => current + 1)
    setChosen(undefined)
  }
  const answer = (value: Value) => {
    if (finished) return
    answers.current[questions[index]!.id as Item['id']] = value
    setChosen(() => value)
    if (timer.current !== undefined) return
    if (index < questions.length - 1) timer.current = setTimeout(advance, stepDelay)
    else {
      setFinished(true)
      timer.current = setTimeout(() => onComplete(answers.current), finishDelay)
    }
  }
  return { question: questions[index]!, index, total: questions.length, chosen, finished, answer }
}
