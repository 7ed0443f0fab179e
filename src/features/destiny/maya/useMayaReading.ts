import { useState } from 'react'
import { useAiAnswer } from '@/blocks/ai/useAiAnswer'
import { generateMayaEnergyReading } from '@/services/prompts/maya'

const SWITCHED_OFF_NOTICE = '已关闭 AI 解读。你可以在设置中开启“AI解读”。'

/**
 * The AI reading that all tabs share. Each request replaces the previous reading, and a change of `subject` (the day or
 * the birthday) clears it.
 */
export function useMayaReading(name: string, subject: string, isSwitchedOn: boolean) {
  // An empty `information` requests no reading. A new `count` requests another one with the same information.
  const [latest, setLatest] = useState({ count: 0, subject, information: '' })
  const currentRequest = latest.subject === subject ? latest : { ...latest, information: '' }
  const [wasAskedWhileOff, setWasAskedWhileOff] = useState(false)
  const reading = useAiAnswer<string>({
    id: `maya_energy|${currentRequest.count}|${currentRequest.information}`,
    ask: () => generateMayaEnergyReading(name, currentRequest.information),
    asked: currentRequest.information !== '',
  })
  const isBusy = reading.status === 'waiting'
  const replaceRequest = (information: string) => setLatest(({ count }) => ({ count: count + 1, subject, information }))
  const notice = wasAskedWhileOff && !isSwitchedOn ? SWITCHED_OFF_NOTICE : undefined
  return {
    aiAnswer: reading,
    isBusy,
    /** Why the AI wasn't asked. */
    notice,
    /** Whether there is anything to show: a reading, its request, a failure or the notice. */
    hasContent: isBusy || reading.status === 'failed' || reading.answer !== undefined || notice !== undefined,
    request: (information: string) => {
      if (isBusy) return
      setWasAskedWhileOff(!isSwitchedOn)
      replaceRequest(isSwitchedOn ? information : '')
    },
    clear: () => {
      setWasAskedWhileOff(false)
      replaceRequest('')
    },
  }
}

export type MayaReading = ReturnType<typeof useMayaReading>
