import { useState } from 'react'
import { useAiAnswer } from '@/blocks/ai/useAiAnswer'

type Reading = {
  id: string
  ask: () => Promise<string>
  read: () => string | undefined
  keep: (text: string) => void
  /** What stands in for an answer that came back empty, and for one that never came. */
  texts: { empty: string; failed: string }
}

/** What a model says of the biorhythm, or the text that shows in its place. */
export function useRhythmReading({ ask, texts, ...question }: Reading) {
  const [cameEmpty, setCameEmpty] = useState(false)
  const reading = useAiAnswer({
    ...question,
    ask: async () => {
      setCameEmpty(false)
      const answer = await ask()
      setCameEmpty(answer === '')
      return answer
    },
    auto: true,
  })
  return { reading, local: reading.status === 'failed' && !cameEmpty ? texts.failed : texts.empty }
}
