import { useState } from 'react'
import { reportBadgeAction } from '@/services/windowEvents'
import { ignoreSecondTap } from '@/ui/secondTap'
import { type CupThrowResult, dropCups, recordCupThrow } from './cupThrows'
import { drawFortuneStick, type FortuneStick } from './fortuneSticks'

const SHAKE_MS = 1500
const THROW_MS = 1200

type RitualOptions = {
  question: string
  /** Called when the cups have confirmed the stick. */
  onConfirmed: () => void
}

/**
 * State and actions of the three steps: question, stick, cups. If the screen closes during a draw or a throw, it is
 * still completed: the draw counts for its badge, and the throw is saved in the history.
 */
export function useRitual({ question, onConfirmed }: RitualOptions) {
  const [hasPrayed, setHasPrayed] = useState(false)
  const [stick, setStick] = useState<FortuneStick>()
  const [result, setResult] = useState<CupThrowResult>()
  const [busy, setBusy] = useState(false)

  /** Does nothing while an earlier draw or throw is in progress. */
  const finishAfter = (delayMs: number, finish: () => void) => {
    if (busy) return
    setBusy(true)
    setTimeout(() => {
      finish()
      setBusy(false)
    }, delayMs)
  }
  const stepBeforeStick = hasPrayed ? 1 : 0
  return {
    step: stick ? 2 : stepBeforeStick,
    stick,
    result,
    busy,
    pray: () => {
      ignoreSecondTap()
      setHasPrayed(true)
    },
    drawStick: () =>
      finishAfter(SHAKE_MS, () => {
        setStick(drawFortuneStick())
        reportBadgeAction('draw_good_luck_sign')
      }),
    throwCups: (stick: FortuneStick) =>
      finishAfter(THROW_MS, () => {
        const thrown = recordCupThrow(dropCups(), question, stick)
        setResult(thrown)
        if (thrown.result === '圣杯') onConfirmed()
      }),
    pickUpCups: () => {
      ignoreSecondTap()
      setResult(undefined)
    },
    restart: () => {
      ignoreSecondTap()
      setHasPrayed(false)
      setStick(undefined)
      setResult(undefined)
    },
  }
}
