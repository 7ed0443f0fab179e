import { useEffectEvent, useLayoutEffect, useRef, useState } from 'react'
import { useAiAnswer } from '@/blocks/ai/useAiAnswer'
import { isApiKeyError } from '@/services/failures'
import { type FoodRanking, rankFoods } from '@/services/prompts/foodTools'
import { storedSettings } from '@/services/settings'
import { useStored } from '@/ui/hooks/useStored'
import { RANKING_MODES, type RankingMode } from './rankingChoices'

type Choice = {
  mode: RankingMode
  name: string
  /** Whether to retry a failure once: only if a ranking was shown before, which an empty page would replace. */
  mayRetry: boolean
}

/** The AI's ranking for the selected topic. The first one is requested automatically, all others by a tap. */
export function useFoodRanking(bodyType: string) {
  const { useAIInterpretation } = useStored(storedSettings)
  const [choice, setChoice] = useState<Choice>({
    mode: RANKING_MODES[0],
    name: RANKING_MODES[0].choices[0]!,
    mayRetry: false,
  })
  const { mode, name, mayRetry } = choice
  const { answer, status, failure, ask, stop } = useAiAnswer<FoodRanking>({
    id: `food_ranking|${mode.id}|${name}|${bodyType}`,
    ask: () => rankFoods({ category: mode.category, subCategory: name, bodyType }),
    auto: true,
  })
  const shouldRetry = status === 'failed' && mayRetry && useAIInterpretation && !isApiKeyError(failure)
  if (shouldRetry) {
    // The new object makes the effect below ask again.
    setChoice({ ...choice, mayRetry: false })
  }
  const askForChoice = useEffectEvent(ask)
  const asked = useRef(choice)
  // Before the next paint, so that the new ranking doesn't first appear as empty.
  useLayoutEffect(() => {
    // Effects also run when the hidden page is shown again, which must not repeat the request.
    if (asked.current === choice) return
    asked.current = choice
    askForChoice()
  }, [choice])

  const board = status === 'idle' ? answer : undefined
  const choose = (nextMode: RankingMode, nextName: string) => {
    stop()
    setChoice({ mode: nextMode, name: nextName, mayRetry: board !== undefined })
  }
  return { mode, name, board, status, failure, choose }
}
