import { useState } from 'react'
import { useAiAnswer } from '@/blocks/ai/useAiAnswer'
import { isApiKeyError } from '@/services/failures'
import { type FoodRanking, rankFoods } from '@/services/prompts/foodTools'
import { storedSettings } from '@/services/settings'
import { useStored } from '@/ui/hooks/useStored'
import { RANKING_MODES, type RankingMode } from './rankingChoices'

type RankingRequest = {
  /** Counts the requests. As part of the question's id, it makes each a new question, even for the same topic. */
  number: number
  mode: RankingMode
  name: string
  /** Whether to retry a failure once. */
  mayRetry: boolean
}

const FIRST_REQUEST: RankingRequest = {
  number: 1,
  mode: RANKING_MODES[0],
  name: RANKING_MODES[0].choices[0]!,
  mayRetry: false,
}

/** The AI's ranking for the selected topic. The first one is requested automatically, all others by a tap. */
export function useFoodRanking(bodyType: string) {
  const { useAIInterpretation } = useStored(storedSettings)
  const [request, setRequest] = useState(FIRST_REQUEST)
  const { number, mode, name, mayRetry } = request
  const {
    answer: board,
    status,
    failure,
    stop,
  } = useAiAnswer<FoodRanking>({
    id: ['food_ranking', number, mode.id, name, bodyType].join('|'),
    ask: () => rankFoods({ category: mode.category, subCategory: name, bodyType }),
    auto: true,
    asked: request !== FIRST_REQUEST,
  })

  const canRetry = mayRetry && useAIInterpretation && !isApiKeyError(failure)
  if (status === 'failed' && canRetry) setRequest({ ...request, number: number + 1, mayRetry: false })

  const choose = (nextMode: RankingMode, nextName: string) => {
    // The answer to the current request would not be shown any more.
    stop()
    setRequest({ number: number + 1, mode: nextMode, name: nextName, mayRetry: board !== undefined })
  }
  return { mode, name, board, status, failure, choose }
}
