import { useState } from 'react'
import { useAiAnswer } from '@/blocks/ai/useAiAnswer'
import { generateMayaEnergyReading } from '@/services/prompts/maya'

const SWITCHED_OFF_NOTICE = '已关闭 AI 解读。你可以在设置中开启“AI解读”。'

type Request = {
  /** The facts for the prompt. */
  information: string
  subject: string
  /** Part of the question's id, so that the same information can be requested again. */
  number: number
}

/**
 * The AI reading that all tabs share. Each request replaces the previous reading, and a change of `subject` (the day or
 * the birthday) clears it.
 */
export function useMayaReading(name: string, subject: string, isSwitchedOn: boolean) {
  const [request, setRequest] = useState<Request>()
  if (request && request.subject !== subject) setRequest(undefined)
  const [wasAskedWhileOff, setWasAskedWhileOff] = useState(false)
  const reading = useAiAnswer<string>({
    id: `maya_energy|${request?.number}|${request?.information}`,
    ask: async () => request && generateMayaEnergyReading(name, request.information),
    asked: request !== undefined,
  })
  const isBusy = reading.status === 'waiting'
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
      setRequest(isSwitchedOn ? { information, subject, number: (request?.number ?? 0) + 1 } : undefined)
    },
    clear: () => {
      setWasAskedWhileOff(false)
      setRequest(undefined)
    },
  }
}

export type MayaReading = ReturnType<typeof useMayaReading>
